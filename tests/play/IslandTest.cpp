/*
 * Plays on the practice island and checks the crafting, cooking, riding, building and sounds that
 * come of the player's acts. A test sets things up with wish, which sends console commands, and
 * then calls act, which finds the target, performs the matching action of a menu and waits for a
 * condition. The conditions read the client's own view of the world, so they turn true only when
 * news of the result has arrived there. Steps build on each other: what one leaves in the hands or
 * on the ground is often what the next needs.
 */
#include "client/core/definitions/IContainer.h"
#include "client/core/text/StringManager.h"
#include "client/interaction/actions/ActionPerformer.h"
#include "client/interaction/actions/ContextController.h"
#include "client/map/Tile.h"
#include "client/objects/people/HumanoidController.h"
#include "client/objects/registry/PlayerManager.h"
#include "client/objects/sounds/AmbientSoundManager.h"
#include "client/session/CommandHandler.h"
#include "client/session/services/GameServices.h"
#include "engine/sound/Mixer.h"
#include "tests/play/Client.h"

#include <gtest/gtest.h>

using namespace Game::Services;
using Data::StringManager;
using Game::PlayerAction;
using Game::ServiceLocator;

// Plays on the practice island as the menu does: asks what can be done with a thing, chooses, and waits for what comes
// of it.
struct OnTheIsland : testing::Test
{
    MemoryServer server{PracticeSettings()};
    Client client;

    void SetUp() override
    {
        client.Enter(server);
        ASSERT_TRUE(client.UntilJoined());
    }
    Protocol::Command::CommandHandler& commands()
    {
        return *client.program.runtime.Find<Protocol::Command::CommandHandler>();
    }
    HumanoidController& self() { return *Game::PlayerManager::Current().selfPlayer(); }
    static std::string nameOf(IObject* object) { return object ? object->fullName() : ""; }
    std::string hand() { return nameOf(self().heldObject()); }
    std::string otherHand() { return nameOf(self().heldObjectBackHand()); }

    // The nearest that lies or stands on the ground.
    InstancedObject* nearest(const std::string& name)
    {
        // Both the map's objects and those under the player manager are walked. A view with a
        // parent is passed over, and at equal distance the first one found stays. The result is
        // null if nothing fits, which waits such as the one for "rope" read as not yet.
        InstancedObject* best = nullptr;
        auto distance = [&](InstancedObject& view) { return glm::distance(view.position(), self().position()); };
        for (engine::SceneObject* root : {&self().worldMap()->object(), &Game::PlayerManager::Current().object()})
            root->ForEach<InstancedObject>(engine::Inactive::Leave,
                [&](InstancedObject& view)
                {
                    if (view.fullName() == name && !view.parent() && (!best || distance(view) < distance(*best)))
                        best = &view;
                });
        return best;
    }
    std::string inside(const std::string& name)
    {
        // A cast of null gives null, so a missing container, a thing that isn't a container and an
        // empty one all come back as "". Otherwise only the first item is named.
        auto* container = dynamic_cast<Data::IContainer*>(nearest(name));
        return container && !container->empty() ? nameOf(dynamic_cast<IObject*>(container->FirstItem(false))) : "";
    }
    bool until(const std::function<bool()>& test) { return client.Until(test); }

    void wish(const std::string& wishes)
    {
        // "give meat_raw;food 5" is sent as two commands, in that order.
        for (std::string_view wish : engine::Split(wishes, ';'))
            commands().ConsoleCommand(std::string(wish));
    }

    // What the menu is asked for: a kind of action, or what comes of it.
    struct Choice
    {
        // Both constructors convert implicitly, so act takes PlayerAction::Pick or "rope" as it
        // stands. Which of the two was given shows in product, which stays empty for a kind.
        Choice(PlayerAction kind) : kind(kind) {}
        Choice(const char* product) : product(product) {}
        bool Is(const ActionContext& action) const
        {
            // When a product is asked for, actions without a definition are passed over before
            // their preview is looked up.
            return product.empty() ? action.actionEnum == kind
                                   : action.actionDefinition && StringManager::GetString(action.previewId) == product;
        }
        PlayerAction kind{};
        std::string product;
    };
    bool choose(const SelectionTarget& target, const Choice& choice)
    {
        auto* creation = ServiceLocator::Get<IProgressiveCreationService>();
        // The menu is built anew on each call, so a repeated try sees what has changed about the
        // player and the target since the last one.
        ContextController menu;
        menu.SetServices(ServiceLocator::Get<ITribeService>(), ServiceLocator::Get<IPlayerService>());
        menu.Update(target, &self(), {std::shared_ptr<void>(), creation->actions()});
        // Cleared on each try, so after a failure it lists the offers of the last try only and not
        // those of all tries together.
        offered.clear();
        for (int slot = 0; slot < 5; slot++)
            for (const ActionContext& action : menu.model().GetActions(ActionSlot(slot)))
            {
                if (choice.Is(action))
                {
                    // An action that has sub-actions is replaced by its first one. Returning right
                    // after keeps it to one action per call, even if a later slot holds another
                    // match.
                    ActionPerformer(commands()).Perform(action.subActions.empty() ? action : action.subActions[0]);
                    return true;
                }
                offered += action.description + "; ";
            }
        return false;
    }
    std::string offered; // by the last menu

    // Oneself, bare ground beside, or the nearest of that name.
    SelectionTarget find(const std::string& target)
    {
        if (target == "ground")
        {
            // The search starts one tile beside the player and goes on in the same direction. From
            // (0, 0), with an object on (1, 0), it yields (2, 0).
            TilePosition tile = self().gridPosition() + TilePosition(1, 0);
            while (self().worldMap()->GetObject(tile, "object"))
                tile.x++;
            return SelectionTarget(std::make_shared<Tile>(tile));
        }
        return SelectionTarget::Of(target == "self" ? static_cast<IObject*>(&self()) : nearest(target));
    }
    void act(const std::string& target, const Choice& choice, const std::function<bool()>& done)
    {
        // For "tree_oak" and "log" the trace reads "tree_oak log0", as the kind keeps its zero
        // value when a product is given.
        SCOPED_TRACE(fmt::format("{} {}{}", target, choice.product, int(choice.kind)));
        // Target and menu are tried again until both fit, as either may depend on news that is
        // still on its way. A failed assertion leaves only this function, so a loop that calls it
        // has to look at HasFatalFailure itself.
        ASSERT_TRUE(until([&] { return find(target) && choose(find(target), choice); }))
            << "with " << hand() << " and " << otherHand() << " the menu offers only " << offered;
        // The condition should be false before the action; if it already holds, the wait ends
        // before the deed has had any effect.
        ASSERT_TRUE(until(done)) << "it holds " << hand() << " and " << otherHand();
    }
    void emptyHands()
    {
        wish("give nothing");
        // Waiting for both hands keeps the next wish or deed from starting with something still
        // held.
        ASSERT_TRUE(until([&] { return hand().empty() && otherHand().empty(); }));
    }
    void takeUp(const std::string& thing)
    {
        // Either hand will do, as the thing may go to the second one when the first is taken.
        act(thing, PlayerAction::Pick, [&] { return hand() == thing || otherHand() == thing; });
    }
};

TEST_F(OnTheIsland, FromBareHandsToACookedMeal)
{
    takeUp("stone");
    // With one stone in the hand, the target is another on the ground, as nearest passes over what
    // has a parent.
    act("stone", "stone.sharp", [&] { return nearest("stone.sharp"); });
    emptyHands();

    takeUp("plant_fibre");
    act("plant_fibre", "rope", [&] { return hand().empty() && nearest("rope"); });
    takeUp("rope");
    takeUp("stone.sharp");
    // Rope and sharp stone are in the hands and the stick is the target. The axe ends up on the
    // ground, so it has to be taken up before the tree can be worked on.
    act("stick", "axe_stone", [&] { return hand().empty() && otherHand().empty() && nearest("axe_stone"); });
    takeUp("axe_stone");
    act("tree_oak", "branch", [&] { return otherHand() == "branch"; });
    act("tree_oak", "log", [&] { return nearest("log"); }); // too heavy for one hand

    emptyHands();
    takeUp("flint");
    takeUp("stone");
    act("campfire", "campfire.burning", [&] { return nearest("campfire.burning"); });

    emptyHands();
    wish("give meat_raw;food 5");
    // The action is chosen by what it will yield, but at first only the hand is expected to empty.
    // Whether the meat is done is asked after the wait.
    act("campfire.burning", "meat_cooked", [&] { return hand().empty(); });
    wish("wait 30");
    ASSERT_TRUE(until([&] { return inside("campfire.burning") == "meat_cooked"; }));
    act("campfire.burning", PlayerAction::ContainerGet, [&] { return hand() == "meat_cooked"; });
    // Food was set to 5 above, so getting past 14 takes a meal worth more than 9.
    act("self", PlayerAction::Eat, [&] { return hand().empty() && self().foodStore() > 14; });
}

TEST_F(OnTheIsland, EverythingElseThatTheMenuOffers)
{
    // The wishes prepare a deed, and done tells when it has worked. Empty wishes mean that the
    // deed goes on from where the one before it ended, so the order of the list matters.
    struct Deed
    {
        const char* wishes;
        const char* target;
        Choice choice;
        std::function<bool()> done;
    };
    auto worn = [&](Data::WearMode place) { return nameOf(self().clothing(place)); };
    const std::vector<Deed> deeds = {
        {"give skirt_grass", "self", PlayerAction::Wear, [&] { return worn(Data::WearMode::BOTTOM) == "skirt_grass"; }},
        {"", "self", PlayerAction::RemoveClothing, [&] { return hand() == "skirt_grass"; }},
        {"put cart;give basket", "cart", PlayerAction::ContainerPut, [&] { return inside("cart") == "basket"; }},
        {"", "cart", PlayerAction::ContainerGet, [&] { return hand() == "basket"; }},
        {"put well;give bucket", "well", "water",
            [&]
            {
                // It is enough that something is in the held bucket; what it is isn't asked.
                auto* bucket = dynamic_cast<Data::IContainer*>(self().heldObject());
                return bucket && !bucket->empty();
            }},
        {"put pot;give bucket:water", "pot", PlayerAction::WaterPut, [&] { return inside("pot") == "water"; }},
        {"put tunic_linen;give berries*3", "tunic_linen", PlayerAction::Coloring,
            [&] { return nearest("tunic_linen")->colorSequence() == 1; }},
        {"wound;give bandage", "self", PlayerAction::HealWound, [&] { return !self().isWounded(); }},
        {"", "woman.baby", PlayerAction::Pick, [&] { return hand() == "woman.baby"; }},
        {"", "ground", PlayerAction::Drop, [&] { return nearest("woman.baby"); }},
        {"put horse.tame", "horse.tame", PlayerAction::Mount, [&] { return self().isMountedAsDriver(); }},
        {"", "ground", PlayerAction::Dismount, [&] { return !self().isMounted(); }},
        {"go -4 -5", "portal", PlayerAction::SetSpawnMarker,
            [] { return Game::PlayerManager::Current().compass().size() == 1; }},
        {"", "portal", PlayerAction::ChoosePortal, [&] { return self().gridPosition().x > 20; }},
    };
    for (const Deed& deed : deeds)
    {
        // Without wishes the hands are left alone, as they may hold what the deed needs: the baby
        // just picked up is the thing to be dropped next.
        if (*deed.wishes)
            emptyHands();
        wish(deed.wishes);
        act(deed.target, deed.choice, deed.done);
        // Later deeds lean on this one, so going on after a failure would only add misleading
        // ones.
        if (HasFatalFailure())
            return;
    }
}

// A great work takes several goes.
TEST_F(OnTheIsland, ABuildingSiteIsFinished)
{
    wish("put log*3;give hammer;give plant_fibre*5");
    int goes = 0;
    // Without the check for a failure, a hut that never comes would keep the loop going for ever.
    while (!nearest("hut") && !HasFatalFailure())
    {
        // Taken before each go: a go that doesn't finish the hut is recognised by the changed
        // stamina, and without that condition act would wait for a hut that needs more goes.
        float before = self().stamina();
        act("log", "hut", [&] { return nearest("hut") || self().stamina() != before; });
        goes++;
    }
    EXPECT_EQ(goes, 4);

    emptyHands();
    wish("give shovel;give rope"); // on the bare ground
    while (!nearest("well") && !HasFatalFailure())
    {
        float before = self().stamina();
        act("ground", "well", [&] { return nearest("well") || self().stamina() != before; });
    }
}

TEST_F(OnTheIsland, WorkAndStepsAreHeard)
{
    auto& land = *client.program.runtime.Find<AmbientSoundManager>();
    EXPECT_TRUE(until([&] { return land.currentBiomeAudioSrc->playing(); }));
    wish("go 9 4"); // into the house
    EXPECT_TRUE(until([&] { return !land.currentBiomeAudioSrc->playing(); }));
    wish("go 0 0");
    EXPECT_TRUE(until([&] { return land.currentBiomeAudioSrc->playing(); }));
    // The count below takes in whatever the mixer plays, so with the ambience on it would not come
    // down to 0.
    land.object().active(false); // it is never quiet
    auto sounds = [] { return engine::Mixer::Current().playing(); };
    wish("put stone;give stone");
    // Silence is awaited first, so that a sound heard after this comes from the deed and isn't
    // left over.
    ASSERT_TRUE(until([&] { return nearest("stone") && hand() == "stone" && sounds() == 0; }));
    act("stone", "stone.sharp", [&] { return sounds() > 0; });
    ASSERT_TRUE(until([&] { return !self().isMoving() && sounds() == 0; }));
    commands().PlayerMove(
        self().gridPosition() + TilePosition(-4, 0), ENeighbourGrid::All, IClientCmdHandler::Dismount::No);
    EXPECT_TRUE(until([&] { return sounds() > 0; }));
    // The steps have to die away before the meal, or they could be taken for the sound of eating.
    EXPECT_TRUE(until([&] { return !self().isMoving() && sounds() == 0; }));

    emptyHands();
    wish("give bread;food 5");
    act("self", PlayerAction::Eat, [&] { return sounds() > 0; });
}
