/*
 * Puts things into the character's hands and before it, and checks which actions the
 * ContextController offers in each slot and which one is the default. The packaged definitions are
 * loaded once per test into an ActionManager, which is handed to Update along with the target and
 * the character. Make builds objects from short texts, and Offered turns the resulting model into
 * a text that can be compared. The last test goes one step further and follows a chosen action
 * through ActionPerformer to the commands.
 */
#include "client/core/actions/ActionManager.h"
#include "client/core/definitions/DataObjectManager.h"
#include "client/core/definitions/Kinds.h"
#include "client/interaction/actions/ActionPerformer.h"
#include "client/interaction/actions/ContextController.h"
#include "client/map/Tile.h"
#include "client/protocol/serialization/ActionDefinitionsSerializer.h"
#include "engine/store/File.h"
#include "schema/Message.h"
#include "tests/client/objects/Scenery.h"
#include "tests/client/session/TestCommandHandler.h"

#include <gmock/gmock.h>

using Game::PlayerAction;
using namespace Protocol::Changes;

namespace
{

// Knows everything, so no action is missing from the offers for want of knowledge.
struct Learned : IKnowledge
{
    bool HasKnowledgeOf(uint32_t) const override { return true; }
};

// A kind that isn't listed becomes "?", so an unexpected offer shows up in the compared text
// instead of disappearing from it.
std::string_view NameOf(PlayerAction kind)
{
    static const std::map<PlayerAction, std::string_view> names{{PlayerAction::Pick, "pick"},
        {PlayerAction::Drop, "drop"}, {PlayerAction::ContainerGet, "get"},
        {PlayerAction::ContainerGetAndDrop, "throw out"}, {PlayerAction::ContainerPut, "put"},
        {PlayerAction::Use, "use"}, {PlayerAction::Merge, "merge"}, {PlayerAction::ResourceGet, "harvest"},
        {PlayerAction::UseAsPick, "collect"}, {PlayerAction::Eat, "eat"}, {PlayerAction::Wear, "wear"},
        {PlayerAction::RemoveClothing, "take off"}, {PlayerAction::Move, "move"}, {PlayerAction::WaterGet, "fill"},
        {PlayerAction::WaterPut, "pour"}, {PlayerAction::WaterHarvest, "draw"}, {PlayerAction::Hunting, "hunt"},
        {PlayerAction::DropOffhand, "drop other"}, {PlayerAction::ContainerPutOffhand, "put other"},
        {PlayerAction::Convert, "convert"}, {PlayerAction::HealWound, "heal"}, {PlayerAction::Mount, "mount"},
        {PlayerAction::EatOffhand, "eat other"}};
    auto found = names.find(kind);
    return found == names.end() ? "?" : found->second;
}

} // namespace

// The own character on a meadow, with the packaged definitions.
struct Offers : Scenery
{
    std::shared_ptr<const Game::IActionProvider> actions;
    ContextController offers;
    Learned player;
    HumanoidController* self = nullptr;

    Offers()
    {
        // The content is found from the place of the running program, not from the working
        // directory. The link under /proc exists on Linux only.
        auto built = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "../../content";
        std::string bytes = engine::ReadFile(built / "Flatbuffer/actionDefinitions.bin").value();
        auto message = schema::OpenServerMessage({reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()});
        actions =
            std::make_shared<Game::ActionManager>(Protocol::Serialization::ActionDefinitionsSerializer::Deserialize(
                                                      *message->msg_as_zell_action_ActionDefinitions()),
                player);
        Announce({0, 0});
        // Birth takes the next id, so the manager can be told beforehand which person will be the
        // player's own.
        Game::PlayerManager::Current().SetSelfInstanceId(lastId + 1);
        self = &Birth(
            {2, 2}, [](auto& person) { person.status.food = 1, person.status.maxFood = 10, person.status.speed = 2; });
    }

    // "bowl of water" is one with water in it, "3 stick" a stack.
    uint64_t Make(std::string_view text, uint64_t parent)
    {
        size_t of = text.find(" of ");
        if (of != text.npos)
        {
            // The content is made first, because the container's record must already name its id.
            // For "bowl of water" that is the water and then the bowl, whose id is returned.
            uint64_t content = Make(text.substr(of + 4), 0);
            auto update = Record<GenericContainerUpdate>(text.substr(0, of), parent);
            update.containedIds = {content};
            return Apply(update);
        }
        // A single digit, so "3 stick" gives a count of 3 and the name after two characters. The
        // text must not be empty, since its first character is read.
        const int count = std::isdigit(text[0]) ? text[0] - '0' : 1;
        std::string_view name = text.substr(count > 1 ? 2 : 0);
        auto data = DataObjectManager::Current().GetObjectDataByName(name);
        // The definition decides which record is needed: containers and fluids have their own, and
        // everything else takes the plain one with a stack count. The casts also fail for a null
        // definition, which ends up with the plain record.
        if (dynamic_cast<Data::GenericContainer*>(data.get()))
            return Apply(Record<GenericContainerUpdate>(name, parent));
        if (dynamic_cast<Data::GenericFluid*>(data.get()))
        {
            auto update = Record<GenericFluidUpdate>(name, parent);
            update.currVolume = 40;
            return Apply(update);
        }
        auto update = Record(name, parent);
        update.currCountInStack = count;
        return Apply(update);
    }
    template <typename Update>
    uint64_t Apply(const Update& update)
    {
        changes->Apply(update, context);
        return update.instanceId;
    }
    IObject* Find(uint64_t id) const { return Game::InstanceManager::Current().Find<IObject>(id); }

    std::string Offered() const
    {
        // Slots without actions are left out, and the default always follows the arrow. Two filled
        // slots read "upper right: get; upper left: pick -> get"; with none filled, " -> move"
        // remains.
        std::string text;
        static constexpr std::array slots{"top: ", "upper right: ", "upper left: ", "lower right: ", "lower left: "};
        // Must keep the same sequence as the names above, as one index serves both.
        static constexpr std::array order{ActionSlot::Top, ActionSlot::UpperRight, ActionSlot::UpperLeft,
            ActionSlot::LowerRight, ActionSlot::LowerLeft};
        for (size_t i = 0; i < order.size(); i++)
        {
            std::vector<std::string> kinds;
            for (const ActionContext& action : offers.model().GetActions(order[i]))
                kinds.emplace_back(NameOf(action.actionEnum));
            if (!kinds.empty())
                text += fmt::format("{}{}{}", text.empty() ? "" : "; ", slots[i], fmt::join(kinds, ", "));
        }
        return text + fmt::format(" -> {}", NameOf(offers.DefaultAction().actionEnum));
    }
};

TEST_F(Offers, FollowHandsAndTarget)
{
    struct Case
    {
        const char *main, *off, *target, *offered;
    };
    std::vector<uint8_t> mixed(128);
    std::generate(mixed.begin(), mixed.end(), [i = 0]() mutable { return uint8_t(i++ % 2); });
    // The alternating bytes mix river and lake over the 8 x 8 tiles from (8, 0). The tile (11, 3),
    // used below as the mouth of a river, lies among them.
    map->UpdateTerrainSamples({8, 0}, {8, 8}, {{{zell::data::BiomeId::river}, {zell::data::BiomeId::lake}}}, mixed);
    // Main hand, other hand, target and the expected text. The default needn't come from a slot:
    // over the ground a held stone can be dropped, but the default is to move. What is held
    // matters as much as the target, as the two rows with three sticks show.
    for (const Case& c : std::initializer_list<Case>{
             {"", "", "stone", "upper right: pick -> pick"},
             {"", "", "3 stick", "upper right: get; upper left: pick -> get"},
             {"stick", "", "3 stick", "upper right: get; upper left: pick; lower right: put -> get"},
             {"stone", "", "basket", "upper left: pick; lower right: put -> pick"},
             {"", "", "basket of apple", "upper right: get; upper left: pick -> get"},
             {"bowl", "", "bucket of water", "upper right: fill; upper left: pick -> fill"},
             {"bowl of water", "", "bucket", "upper left: pick; lower right: pour -> pick"},
             {"stone", "stick", "grass", "upper right: collect -> collect"},
             {"hat_straw", "", "self", "upper left: wear -> wear"},
             {"apple", "apple", "self", "top: eat -> eat"},
             {"stone", "", "ground", "lower right: drop -> move"},
             {"stone", "basket", "ground", "lower right: drop; lower left: drop other -> move"},
             {"bowl", "", "ground", "lower right: drop -> move"},
             {"bowl", "", "mouth of a river", "upper right: draw -> draw"},
             {"axe_stone", "", "tree_oak", "top: use; upper right: collect -> collect"},
             {"", "", "tree_apple.ripe", "upper right: collect -> collect"},
         })
    {
        std::vector<uint64_t> made;
        // The things held in the row before were recycled at its end, so the hands have to let go
        // of them before anything new is taken.
        self->heldObject(nullptr);
        self->heldObjectBackHand(nullptr);
        auto take = [&](std::string name, HumanoidController::Hand hand)
        {
            if (!name.empty())
            {
                made.push_back(Make(name, self->instanceId()));
                self->SetHeldObject(*Find(made.back()), hand);
            }
        };
        take(c.main, HumanoidController::Hand::Front);
        take(c.off, HumanoidController::Hand::Back);
        // The character itself is the target unless one of the branches below replaces it, which
        // covers the "self" rows.
        SelectionTarget target(*self);
        if (std::string_view(c.target) == "ground")
            target = SelectionTarget(std::make_shared<Tile>(TilePosition(3, 3)));
        else if (std::string_view(c.target) == "mouth of a river")
            target = SelectionTarget(std::make_shared<Tile>(TilePosition(11, 3)));
        else if (std::string_view(c.target) != "self")
        {
            // On the tile next to the character, which stands at (2, 2).
            made.push_back(Make(c.target, IdentifierUtils::Encode({3, 2})));
            target = SelectionTarget::Of(Find(made.back()));
        }
        // Every row differs from the one before, so Update must report a change each time.
        EXPECT_TRUE(offers.Update(target, self, actions));
        EXPECT_EQ(Offered(), c.offered) << c.main << " | " << c.off << " | " << c.target;
        // Otherwise the targets of earlier rows would pile up on the same tile.
        for (uint64_t id : made)
            ObjectManager::Current().RecycleObject(id);
    }
}

TEST_F(Offers, AreFoundAnewWhenSomethingHasChanged)
{
    IObject* stone = Find(Make("stone", IdentifierUtils::Encode({3, 2})));
    const SelectionTarget target = SelectionTarget::Of(stone);
    EXPECT_TRUE(offers.Update(target, self, actions));
    // Neither the target nor the character has changed, so there is nothing to find anew.
    EXPECT_FALSE(offers.Update(target, self, actions));
    EXPECT_TRUE(offers.Update(nullptr, self)); // the pointer leaves it
    EXPECT_FALSE(offers.Update(nullptr, self));
    // The actions aren't passed again, and still the same offer comes back: the controller goes on
    // with those it got before.
    EXPECT_TRUE(offers.Update(target, self)); // and comes back
    EXPECT_EQ(Offered(), "upper right: pick -> pick");

    // Another stone that stands in the same view is another target.
    ObjectManager::Current().RecycleObject(*stone);
    // Recycling the stone also ends it as the current target, without a call to Update.
    EXPECT_FALSE(offers.currentTarget());
    const SelectionTarget next = SelectionTarget::Of(Find(Make("stone", IdentifierUtils::Encode({4, 2}))));
    EXPECT_TRUE(offers.Update(next, self));

    const SelectionTarget ground(std::make_shared<Tile>(TilePosition(5, 5)));
    EXPECT_TRUE(offers.Update(ground, self));
    // Tiles are remembered like objects: the same one twice is no change.
    EXPECT_FALSE(offers.Update(ground, self));
    EXPECT_EQ(Offered(), " -> move");
    // The default action carries the target with it, so a move knows its tile.
    EXPECT_EQ(offers.DefaultAction().selection.tile(), TilePosition(5, 5));
}

TEST_F(Offers, AMountIsNoLongerOfferedToItsRider)
{
    auto horse = Record<AnimalUpdate>("horse.tame", IdentifierUtils::Encode({3, 2}));
    Apply(horse);
    const SelectionTarget target = SelectionTarget::Of(Find(horse.instanceId));
    offers.Update(target, self, actions);
    EXPECT_THAT(Offered(), testing::HasSubstr("mount"));
    // The same horse gets a rider. The target is unchanged, yet Update has to return true, because
    // the offers depend on the state of the thing as well.
    horse.riderIds = {self->instanceId()};
    Apply(horse);
    EXPECT_TRUE(offers.Update(target, self));
    EXPECT_EQ(Offered(), " -> move");
}

// Work waits until the character rests, which must not be at the other end of its way.
TEST_F(Offers, AreTakenWithAStopWhereOneWalksBy)
{
    // Writes down moves and pickups in the order in which they are sent, as that order is what is
    // checked.
    struct : TestCommandHandler
    {
        std::string told;
        void PlayerMove(engine::Vector2 place, ENeighbourGrid, Dismount) override
        {
            told += fmt::format("to {} {}, ", place.x, place.y);
        }
        void PlayerPickUp(uint64_t) override { told += "pick up, "; }
    } commands;
    ActionContext pick;
    pick.actionEnum = PlayerAction::Pick;
    pick.selection = SelectionTarget::Of(Find(Make("stone", IdentifierUtils::Encode({3, 3}))));
    // The character stands still, so the pickup goes out alone.
    ActionPerformer(commands).Perform(pick);
    // Now it is on a way of five tiles that leads past the stone at (3, 3).
    self->SetPathToDest({{2, 2}, {3, 2}, {4, 2}, {5, 2}, {6, 2}}, /*interrupted*/ false);
    ActionPerformer(commands).Perform(pick);
    // The second pickup is preceded by a move to (2, 2), where the character is at that moment,
    // and not to (6, 2) at the end of the way.
    EXPECT_EQ(commands.told, "pick up, to 2 2, pick up, ");
}
