/*
 * Sends records through a message queue to the session's services and compares the events they
 * raise, written as short texts, with the expected ones. The fixture joins queue and services by
 * one broker. A test first names the events it wants with Log, then sends records with Commit and
 * reads the texts with Take, which also empties the list, so that each expectation covers only
 * what came since the last Take. An event that is raised before its Log call is missed.
 */
#include "client/core/definitions/TechNodeDefBank.h"
#include "client/objects/registry/InstanceManager.h"
#include "client/objects/registry/PlayerManager.h"
#include "client/protocol/broker/MessageQueue.h"
#include "client/session/services/GameServices.h"
#include "engine/base/Log.h"
#include "engine/scene/Runtime.h"
#include "tests/client/session/TestCommandHandler.h"

#include <gmock/gmock.h>

using namespace Protocol::Changes;
using namespace Game::Services;
using Data::GeneralCurrency;
using testing::ElementsAre;
using testing::IsEmpty;

namespace
{

// The services behind a broker, with a log of the events that a test asks for.
struct Services : testing::Test
{
    static constexpr uint64_t selfId = 7;

    // Members are built in this order and destroyed in reverse. The runtime has to exist before
    // the objects below are made, and the connections at the end go first, while the services with
    // their events and the list that the handlers write to are still there.
    engine::Runtime runtime;
    Game::InstanceManager& instances = engine::NewObject("instances").Add<Game::InstanceManager>();
    Game::PlayerManager& players = engine::NewObject("players").Add<Game::PlayerManager>();
    TestCommandHandler& commands = engine::NewObject("commands").Add<TestCommandHandler>();
    MessageBroker broker;
    GameSession& session = engine::NewObject("session").Add<GameSession>();
    // Optional, because the services can only be built in the constructor's body, once the session
    // has its commands, and because a test destroys them early.
    std::optional<GameServices> services;
    MessageQueue queue{broker, [](uint64_t) {}};
    std::vector<std::string> events;
    std::vector<engine::Connection> connections;

    Services()
    {
        session.commands = &commands;
        services.emplace(broker, session);
        players.SetSelfInstanceId(selfId);
    }

    // Adds the records in the order of the arguments, since the fold runs from left to right, and
    // closes them with a FinalizeCommit. That one takes its context from the same InitializeCommit
    // that CommitChanges gets, so the two belong together. Tests rely on the order: definitions
    // come before the updates that name them.
    template <typename... Records>
    void Commit(Records... records)
    {
        (queue.AddChange(std::move(records)), ...);
        InitializeCommit opening;
        queue.AddChange(FinalizeCommit{opening.reactionContext});
        queue.CommitChanges(opening);
    }

    // Writes each raise into the log, as the function puts it.
    template <typename... Args, typename Format>
    void Log(engine::Event<Args...>& event, Format format)
    {
        // The handler holds a copy of the format but points to this fixture's list, so its
        // connection is kept in the fixture too.
        connections.push_back(event.Add([this, format](Args... args) { events.push_back(format(args...)); }));
    }
    // Hands the texts over and leaves an empty list behind. A call whose result is dropped serves
    // to skip events that don't matter.
    std::vector<std::string> Take() { return std::exchange(events, {}); }
};

// Two nodes on the first level and one on the second: enough to tell a node that was completed by
// name from one that counts as completed because its level is past.
std::shared_ptr<Data::TechNodeDefBank> Tree()
{
    auto bank = std::make_shared<Data::TechNodeDefBank>();
    for (auto [level, id] : {std::pair(TechLevel::stone_age_1, "fire"), std::pair(TechLevel::stone_age_1, "rope"),
             std::pair(TechLevel::stone_age_2, "hut")})
        bank->AddTechNodeDef(Data::TechNodeDef::CreateNodeDef(*bank, level, id, 0, {}, 1, 2, 3));
    return bank;
}

} // namespace

TEST_F(Services, AreFoundWhileTheSessionRuns)
{
    EXPECT_EQ(Game::ServiceLocator::Get<IPlayerService>(), &services->player);
    EXPECT_EQ(Game::ServiceLocator::Get<IGroupChatService>(), &services->groupChat);
    // From here on the locator gives null although the services still exist; they are destroyed
    // only afterwards.
    services->TearDown();
    EXPECT_EQ(Game::ServiceLocator::Get<IPlayerService>(), nullptr);
    EXPECT_EQ(Game::ServiceLocator::Get<IKeepAliveService>(), nullptr);
    services.reset();
    Commit(UnusedScoreUpdate{}, TribeUpdate{}); // nobody listens any more
}

TEST_F(Services, TechnologyCompletesNodesAndReachesTheBonusStage)
{
    auto& technology = services->technology;
    // An empty node is a valid argument of the events, for a selection that was taken back, and
    // must not be dereferenced.
    auto name = [](const ITechnologyService::Node& node) { return node ? node->id() : "none"; };
    Log(technology.onTechLevelChanged, [](TechLevel level) { return "level " + std::to_string(int(level)); });
    Log(technology.onTechNodeCompleted, [=](auto node) { return "done " + name(node); });
    Log(technology.onTechNodeSelected, [=](uint64_t id, auto node) { return fmt::format("{}: {}", id, name(node)); });

    auto bank = Tree();
    engine::LogCapture log;
    // The tree goes ahead of the commit below, whose records name nodes by id and need it to find
    // them.
    queue.AddChange(bank, Delivery::AtOnce);
    // Three ids give one event: the second "fire" is only logged as a duplicate, and "wheel" is
    // not in the tree. An empty id clears the selection of 3, which is told as a node that is
    // null.
    Commit(TechNodesComplete{{"fire", "fire", "wheel"}}, TechNodeSelection{TechLevel::stone_age_1, "rope", 3},
        TechNodeSelection{TechLevel::stone_age_1, "", 3});
    EXPECT_THAT(Take(), ElementsAre("done fire", "3: rope", "3: none"));
    EXPECT_TRUE(log.Has("fire in stone_age_1 is already in the completed set"));

    auto node = [&](TechLevel level, const char* id) { return bank->FindTechNodeDef(level, id, true); };
    EXPECT_TRUE(technology.isTechNodeCompleted(*node(TechLevel::stone_age_1, "fire")));
    EXPECT_FALSE(technology.isTechNodeCompleted(*node(TechLevel::stone_age_1, "rope")));
    // Reaching the second level makes "rope" count as completed though no record ever named it.
    // "hut" belongs to the level just reached and still has to be earned.
    Commit(TechLevelUpdate{TechLevel::stone_age_2});
    EXPECT_TRUE(technology.isTechNodeCompleted(*node(TechLevel::stone_age_1, "rope")));
    EXPECT_FALSE(technology.isTechNodeCompleted(*node(TechLevel::stone_age_2, "hut")));
    Take();

    GroupChatOwnerUpdate one{.ownerId = 1, .playerId = 11}, two{.ownerId = 2, .playerId = 12};
    // The bonus node is announced for each member in the order of the member list, here owner 2
    // before owner 1, and under the player's id, not the owner's. The second, equal record raises
    // nothing.
    Commit(one, two, GroupChatMembersUpdated{{2, 1}}, BonusStageIsOnUpdate{true}, BonusStageIsOnUpdate{true});
    EXPECT_THAT(Take(), ElementsAre("level 31", "12: bonus_tech_node", "11: bonus_tech_node"));
    // 999 is in no record: during the bonus stage the answer doesn't depend on who is asked about.
    EXPECT_EQ(name(technology.getTechNodeSelection(999)), "bonus_tech_node");
    // The real level was kept during the stage, so its end brings back 2 in place of 31.
    Commit(BonusStageIsOnUpdate{false});
    EXPECT_THAT(Take(), ElementsAre("level 2"));
}

TEST_F(Services, MissionsAreAnnouncedOnceACommit)
{
    using namespace Game::MissionSystem;
    auto names = [](const char* what, const IMissionService::Missions& missions)
    {
        std::string text = what;
        for (auto& mission : missions)
            text += fmt::format(" {}", mission->InstanceId);
        return text;
    };
    auto& missions = services->mission;
    Log(missions.onActiveMissionsAdded, [=](auto& list) { return names("added", list); });
    Log(missions.onActiveMissionsRemoved, [=](auto& list) { return names("removed", list); });
    Log(missions.onMissionsChanged, [=](auto& list) { return names("changed", list); });
    Log(missions.onMissionCompleted, [](auto& m, auto& given, auto&) { return given + " did " + m->Name(); });

    // The update below has one count for these two goals, so a list of counts that is shorter than
    // the goals must be accepted.
    MissionDefinition definition{.Name = "axes", .Goals = {{"axe", 3}, {"log", 1}}}; // of the second nothing is told
    MissionUpdate update{.Name = "axes", .Id = 1, .CarrierId = selfId, .CarrierGivenName = "Ann", .Counts = {1}};
    MissionUpdate picked = update, other = update, finished = update;
    picked.CarrierAction = CarrierAction::PickUp;
    other.Id = 2;
    finished.Completed = true;

    // All three records touch mission 1, but it is told only as added, not as changed too. Events
    // are drawn from the state at the end of the commit.
    Commit(MissionDefinitions{definition}, picked, AssignedMissionsUpdate{{{1}}});
    EXPECT_THAT(Take(), ElementsAre("added 1"));
    Commit(other, AssignedMissionsUpdate{}); // no list: nothing is assigned anew
    EXPECT_THAT(Take(), ElementsAre("changed 2"));
    // A list that is present replaces the former one: 1 is missing from it and is removed, 2 is
    // new and is added. Being removed from the active ones doesn't delete a mission, so 1 can
    // still be found with its count.
    Commit(AssignedMissionsUpdate{{{2}}});
    EXPECT_THAT(Take(), ElementsAre("removed 1", "added 2"));
    EXPECT_EQ(missions.FindById(1)->Goals[0].CurrentCount, 1);
    // Completion does delete the mission, and the event carries the name of the one who did it.
    Commit(finished);
    EXPECT_THAT(Take(), ElementsAre("Ann did axes"));
    EXPECT_EQ(missions.FindById(1), nullptr);

    engine::LogCapture log;
    update.Id = 3;
    update.Name = "unheard of";
    // No definition has this name, so mission 3 doesn't come into being and the record is reported
    // in the log.
    Commit(update, other);
    EXPECT_EQ(missions.FindById(3), nullptr);
    EXPECT_TRUE(log.Has("MissionUpdate was not dealt with"));
}

TEST_F(Services, ProfilesTellWhatHasChanged)
{
    using Data::Actions::SkillType;
    auto& player = services->player;
    auto change = [](int now, int change) { return fmt::format("{} ({:+})", now, change); };
    Log(player.onSoulPointChanged, change);
    Log(player.onMedalChanged, [](auto category, int by) { return fmt::format("medal {} {:+}", int(category), by); });
    Log(player.onSkillExpBumped,
        [](auto& bump) { return fmt::format("skill {} {:+} {:+}", int(bump.skill), bump.levelBump, bump.expBump); });

    PlayerProfileUpdate profile{.role = EPlayerRole::guest,
        .skills = {{SkillType::Hunting, 1, 10}, {SkillType::Farming, 2, 20}},
        .soulPoints = 40,
        .karma = 0,
        .medals = {3, 0, 1}};
    // With no earlier profile to compare with, the soul points are told with a change of 0, and
    // skills and medals are taken over silently.
    Commit(profile);
    EXPECT_THAT(Take(), ElementsAre("40 (+0)"));
    profile.soulPoints = 45;
    profile.medals = {5, 0, 0};
    profile.skills = {{SkillType::Hunting, 2, 30}, {SkillType::Farming, 2, 15}, {SkillType::Mining, 1, 5}};
    // Hunting goes from level 1 to 2 and from 10 to 30 points, hence +1 +20. Farming lost points
    // and Mining is new, and neither is told. Medals are compared by place: 3 to 5, 0 to 0, 1 to
    // 0. The same profile again adds no event.
    Commit(profile, profile);
    EXPECT_THAT(Take(), ElementsAre("45 (+5)", "skill 10 +1 +20", "medal 0 +2", "medal 2 -1"));
    // From 45 down to the lowest int is -2147483693, which doesn't fit, so the change stops at the
    // lowest int instead of wrapping round to a positive number.
    profile.soulPoints = std::numeric_limits<int>::min();
    Commit(profile);
    EXPECT_THAT(Take(), ElementsAre("-2147483648 (-2147483648)")) << "the difference is larger than an int";
}

TEST_F(Services, BlessingsRaiseSkills)
{
    using namespace Game::Blessing;
    using Data::Actions::SkillType;
    auto& blessings = services->blessing;
    BlessingDef all{.id = 1, .name = "all", .effect = BlessingEffect::BoostAllSkills, .value = 1.5f};
    BlessingDef one{.id = 2,
        .name = "one",
        .type = BlessingType::Player,
        .effect = BlessingEffect::BoostOneSkill,
        .skill = SkillType::Hunting,
        .value = 1};
    engine::LogCapture log;
    // Blessing 2 stands only in the last list of its update and is active all the same. The
    // unknown id 99 costs one line in the log and doesn't keep the rest of its record from being
    // used.
    Commit(BlessingDefinitions{all, one}, BlessableUpdate{BlessingType::Tribe, {1, 99}, {{1, false, 0}}},
        BlessableUpdate{BlessingType::Player, {}, {{2, false, 0}}});
    EXPECT_EQ(log.Count("cannot find blessing def for id 99"), 1);
    // The boosts are added up before they are rounded. Rounding 1.5 first would give 2 + 1 = 3.
    EXPECT_EQ(blessings.GetSkillLevelBoost(SkillType::Hunting), 2); // 2.5, to the even one
    EXPECT_EQ(blessings.GetSkillLevelBoost(SkillType::Farming), 2); // 1.5
    EXPECT_TRUE(blessings.IsBlessingActive(one));
    Commit(BlessableUpdate{BlessingType::Player, {}, {{2, true, UINT64_MAX}}});
    EXPECT_FALSE(blessings.IsBlessingActive(one));
}

TEST_F(Services, ChatKnowsWhoIsThereAndWhoMayWrite)
{
    auto& chat = services->groupChat;
    Log(chat.onLiveMemberAdded, [](auto& owner) { return fmt::format("+{}", owner->ownerId); });
    Log(chat.onLiveMemberRemoved, [](auto& owner) { return fmt::format("-{}", owner->ownerId); });
    Log(chat.onLiveMemberReplaced, [](auto& a, auto& b) { return fmt::format("{}>{}", a->ownerId, b->ownerId); });
    Log(chat.onMuteStateChanged, [](bool muted, auto state)
        { return fmt::format("{} {} {}", muted, int(state.scope), state.unmuteTime.has_value()); });

    // The same player as bob under a new owner id, which is how a replaced member is told from one
    // who left and another who came.
    GroupChatOwnerUpdate ann{.ownerId = 10, .playerId = 1}, bob{.ownerId = 11, .playerId = 2}, again = bob;
    again.ownerId = 12;
    // 11 becomes 12 in one event because both belong to player 2. The changed order of the list is
    // no news, and 10 stays throughout.
    Commit(ann, bob, again, GroupChatMembersUpdated{{10, 11}}, GroupChatMembersUpdated{{12, 10}},
        GroupChatMembersUpdated{{10}});
    EXPECT_THAT(Take(), ElementsAre("+10", "+11", "11>12", "-12"));

    PlayerProfileUpdate muted{.isMuted = true, .unmuteTime = std::chrono::system_clock::time_point()};
    // The tribe's mute outranks the player's own: after the second record the scope is still 1 and
    // there is no end time. Only when the tribe's is lifted does the player's show, with scope 0
    // and its time.
    Commit(TribeUpdate{.IsChatMuted = true}, muted, TribeUpdate{});
    EXPECT_THAT(Take(), ElementsAre("true 1 false", "true 1 false", "true 0 true"));

    engine::LogCapture log;
    // There is one line, so the first removal succeeds and only the second is reported.
    Commit(GroupChatRecordAdded{10, "hello"}, GroupChatRemoved{-1, true}, GroupChatRemoved{-1, true});
    EXPECT_EQ(log.Count("there is no chat line to remove"), 1);
}

TEST_F(Services, TheTribesTimeMovesByMoreThanNoise)
{
    using std::chrono::milliseconds;
    Log(services->tribe.onTimeUntilChanged, [](auto) { return "time"; });
    Log(services->tribe.onNameChanged, [](auto& name) { return "name " + name; });
    TribeUpdate update{.TimeUntil = std::chrono::system_clock::now()};
    Commit(update);
    EXPECT_THAT(Take(), ElementsAre("time", "name ")); // even an empty name is news at first
    // 50 ms are taken for noise, the further 100 ms below are not. The name is the same each time
    // and isn't told again.
    update.TimeUntil += milliseconds(50);
    Commit(update);
    EXPECT_THAT(Take(), IsEmpty());
    update.TimeUntil += milliseconds(100);
    Commit(update);
    EXPECT_THAT(Take(), ElementsAre("time"));
}

TEST_F(Services, TheRoundTripTimeIsToldOnceASecond)
{
    Log(services->keepAlive.onUpdateAvgRttInMs, [](int time) { return std::to_string(time); });
    // 2.5 seconds in all: two full ones are told, and the half left over keeps the count clear of
    // rounding in the sum of the frames.
    for (int i = 0; i < 25; i++)
        runtime.Frame(0.1);
    EXPECT_EQ(Take().size(), 2u);
}
