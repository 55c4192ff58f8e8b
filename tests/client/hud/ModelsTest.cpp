/*
 * Sends protocol records through a message queue to the blessing and technology view models, then
 * checks what they announce or hold. Commit makes one step out of several records, closing them
 * with a FinalizeCommit before CommitChanges applies them. For blessings, handlers on the model's
 * events add words to a list, which Take returns and empties; for the technology tree, the test
 * reads the nodes themselves.
 */
#include "client/core/definitions/TechNodeDefBank.h"
#include "client/protocol/broker/MessageQueue.h"
#include "tests/client/hud/HudFixture.h"

#include <gmock/gmock.h>

using namespace Protocol::Changes;
using Game::Blessing::BlessingDef;
using testing::ElementsAre;
using testing::IsEmpty;

// What the panels are told, as a list of words.
struct ModelsTest : HudTest
{
    MessageQueue queue{broker, [](uint64_t) {}};
    std::vector<std::string> told;
    // Declared after told, so the connections are destroyed before the list that their handlers
    // write to.
    std::vector<engine::Connection> connections;
    BlessingViewModel& blessings = *PCUIController::Current().blessings();
    TechnologyViewModel& technology = *PCUIController::Current().technologyModel();

    // The fold queues the records in argument order. The closing record must carry the
    // reactionContext of the same InitializeCommit that CommitChanges gets, so both are made here
    // together.
    template <typename... Records>
    void Commit(Records... records)
    {
        (queue.AddChange(std::move(records)), ...);
        InitializeCommit opening;
        queue.AddChange(FinalizeCommit{opening.reactionContext});
        queue.CommitChanges(opening);
    }
    std::vector<std::string> Take() { return std::exchange(told, {}); }
};

TEST_F(ModelsTest, BlessingsOnOfferAndInForce)
{
    auto& side = blessings.player;
    auto tell = [this](auto& event, const char* what)
    {
        // An exclamation mark means that the option can be activated at that moment: "offer 2!"
        // can be chosen, "offer 1" cannot.
        connections.push_back(event.Add([this, what](const auto& option, auto&&...)
            { told.push_back(fmt::format("{}{}{}", what, option->def->id, option->canActivate ? "!" : "")); }));
    };
    tell(side.optionAdded, "offer ");
    tell(side.optionRemoved, "gone ");
    tell(side.optionUpdated, "changed ");
    tell(side.blessingAdded, "starts ");
    tell(side.blessingUpdated, "goes on ");
    tell(side.blessingRemoved, "ends ");

    using enum Game::Blessing::BlessingType;
    Commit(BlessingDefinitions{{.id = 1, .type = Player, .soulPointCost = 10},
        {.id = 2, .type = Player, .lastForOneLife = true}, {.id = 3, .type = Player, .soulPointCost = -1},
        {.id = 4, .name = "__system", .type = Player}});
    BlessableUpdate update{.type = Player, .options = {1, 2, 3}};
    // 9 points don't reach the cost of 10, so 1 comes without a mark; 2 names no cost and can be
    // chosen; 3 with its cost of -1 cannot.
    Commit(PlayerProfileUpdate{.soulPoints = 9}, update);
    EXPECT_THAT(Take(), ElementsAre("offer 1", "offer 2!", "offer 3"));
    // 10 points just meet the cost of 1. The other two options stay as they were and must not be
    // reported.
    Commit(PlayerProfileUpdate{.soulPoints = 10});
    EXPECT_THAT(Take(), ElementsAre("changed 1!"));

    // 4 is in force too, but its name "__system" keeps it out of what is told. 2 loses its mark
    // because it lasts for one life and is running.
    update.activated = {{2, false, 99999}, {3, true, 5000}, {4, false, 99999}};
    Commit(update);
    EXPECT_THAT(Take(), ElementsAre("starts 2", "starts 3!"));
    Commit(update);
    EXPECT_THAT(Take(), IsEmpty());

    // 3 is no longer on offer but still in force, so its option stays. 2 is neither, so its
    // blessing ends first and its option goes after that.
    update.options = {1};
    update.activated = {{3, true, 5000}};
    Commit(update);
    EXPECT_THAT(Take(), ElementsAre("ends 2", "gone 2"));
    update.options = {1, 2};
    update.activated = {};
    Commit(update);
    EXPECT_THAT(Take(), ElementsAre("offer 2!", "ends 3!", "gone 3!"));
}

TEST_F(ModelsTest, AOneLifeBlessingCanBeChosenAgainAfterItsEnd)
{
    using enum Game::Blessing::BlessingType;
    Commit(BlessingDefinitions{{.id = 2, .type = Tribe, .lastForOneLife = true}}, PlayerProfileUpdate{.soulPoints = 1},
        BlessableUpdate{.type = Tribe, .options = {2}, .activated = {{2, false, 99999}}});
    EXPECT_FALSE(blessings.tribe.entries()[0].option->canActivate);
    // Nothing is activated in this update, which ends the blessing while its option remains.
    Commit(BlessableUpdate{.type = Tribe, .options = {2}});
    EXPECT_TRUE(blessings.tribe.entries()[0].option->canActivate);
}

TEST_F(ModelsTest, TheTreeFollowsTheTribe)
{
    using enum TechLevel;
    auto bank = std::make_shared<Data::TechNodeDefBank>();
    for (TechLevel level : {stone_age_1, stone_age_2, stone_age_3})
        for (const char* id : {"a", "b"})
            bank->AddTechNodeDef(Data::TechNodeDef::CreateNodeDef(*bank, level, id, 0, {}, 1, 2, 3));
    // The bank alone makes no nodes visible; they appear with the first TechLevelUpdate.
    queue.AddChange(bank, Delivery::AtOnce);
    auto states = [&]
    {
        std::string all; // a letter for each node: complete, active or neither
        for (auto& level : technology.nodeCollections())
            for (auto& node : level.instances)
                all += node->isCompleted() ? 'C' : node->isActive() ? 'a' : '.';
        return all;
    };
    EXPECT_EQ(states(), "");
    // Both nodes of the level below the tribe's count as completed, hence "CC" and then four dots.
    Commit(TechLevelUpdate{stone_age_2});
    EXPECT_EQ(states().substr(0, 6), "CC....");

    // Player 11 selects "a" and then "b". Only the later choice counts, so "a" keeps player 12
    // alone and "b" has player 11.
    Commit(GroupChatOwnerUpdate{.ownerId = 1, .playerId = 11}, GroupChatOwnerUpdate{.ownerId = 2, .playerId = 12},
        GroupChatMembersUpdated{{1, 2}}, TechNodeSelection{stone_age_2, "a", 11},
        TechNodeSelection{stone_age_2, "a", 12}, TechNodeSelection{stone_age_2, "b", 11});
    auto& nodes = technology.nodeCollections()[1].instances;
    EXPECT_EQ(nodes[0]->liveMembers().size(), 1u);
    EXPECT_EQ(nodes[1]->liveMembers().at(0)->playerId, 11u);
    // Owner 1 leaves the chat, and with it player 11 leaves the node, although no new selection
    // was sent.
    Commit(GroupChatMembersUpdated{{2}});
    EXPECT_THAT(nodes[1]->liveMembers(), IsEmpty());
}
