/*
 * Looks at the drawn world as a player would: what covers what, what is cut away, what hands and
 * carts do, what is heard, and what all this costs. The tests put records into the world, let a
 * chosen amount of time pass in frames, and then ask the scene objects, the captured picture or
 * the sound sources. The lengths of the frames matter, since many checks lie shortly before or
 * after the moment when something has to happen. Several tests also give views back to the pool
 * and expect the next user to find no trace of the former one.
 */
#include "tests/client/objects/Scenery.h"
#include "client/core/actions/ActionManager.h"
#include "client/map/view/WorldViewer.h"
#include "client/objects/sounds/AmbientSoundManager.h"
#include "client/objects/sounds/SoundDelegationManager.h"
#include "engine/base/Log.h"
#include "engine/draw/Graphics.h"
#include "engine/draw/SortingGroup.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/ParticleEmitter.h"
#include "engine/pool/PoolManager.h"
#include "engine/sound/AudioSource.h"

#include <numbers>

using namespace Protocol::Changes;

// Three hundred things and twenty people beside a lake; some things hold a liquid, which is cut out by a mask.
TEST_F(Scenery, ABusyViewTakesFewDrawCalls)
{
    Announce({0, 0});
    viewer->ChangeZoom(2);
    runtime->Frame(0.5);
    runtime->Frame(0.5);

    // Chosen by x * 7 + y * 13 + 1000, modulo 16. The 1000 keeps the sum positive, as the rest
    // goes down to -280 at (-14, -14); tile (0, 0) gives 1000 % 16 = 8, a rock.
    const char* things[] = {"grass", "bush_berries", "flowers_blue", "stone", "tree_oak", "stick", "reed", "axe_stone",
        "rock", "apple", "tree_pine", "sunflower", "mushroom", "fence", "crop_corn", "table"};
    int objects = 0, people = 0, masks = 0, tiles = 0;
    for (int y = -14; y < 16; y++)
        for (int x = -14; x < 16; x++)
            if (TilePosition tile(x, y); viewer->isTileVisible(tile))
            {
                objects++;
                // Each sixth tile gets a floor below its other thing. 257 visible tiles are enough
                // for the 300 objects expected below, as they bring 43 floors with them.
                if (tiles++ % 6 == 0)
                {
                    Put("floor_stone", tile);
                    objects++;
                }
                // The count already includes this tile, so people stand on the 7th, 19th, 31st and
                // so on. Those have a floor as well, since 6 was counted before the 7th.
                if (tiles % 12 == 7)
                {
                    Birth(tile);
                    people++;
                }
                else if (tiles % 60 == 3)
                {
                    // The bowl's record is made first because the water needs its id as parent,
                    // but the water is applied first, so that it exists when the bowl lists it.
                    auto bowl = Record<GenericContainerUpdate>("bowl", IdentifierUtils::Encode(tile));
                    auto water = Record<GenericFluidUpdate>("water", bowl.instanceId);
                    water.currVolume = 100;
                    bowl.containedIds = {water.instanceId};
                    changes->Apply(water, context);
                    changes->Apply(bowl, context);
                    masks++;
                }
                else
                    Put(things[size_t(x * 7 + y * 13 + 1000) % std::size(things)], tile);
            }
    runtime->Frame(0.1);
    runtime->Frame(0.1);
    seen.SavePng(std::filesystem::temp_directory_path() / "busy_view.png"); // for whoever wants to look
    EXPECT_GE(objects, 300);
    EXPECT_GE(people, 20);
    // The limit grows with the masks alone: five bowls allow fewer than 65 calls, however many
    // other things are in view.
    EXPECT_LT(engine::Graphics::drawCalls(), 50 + 3 * masks);
}

TEST_F(Scenery, NewsAreSeenInTheNextFrame)
{
    Announce({0, 0});
    runtime->Frame(0.1);
    runtime->Frame(0.1);
    // Screen points count y from the bottom, the picture counts its rows from the top: in a
    // picture 720 high, y = 0 is row 719.
    auto colorAt = [&](engine::Vector2 point) { return seen.at(int(point.x), seen.height - 1 - int(point.y)); };
    // Twenty pixels above the tile's own point, where something standing on it is drawn.
    engine::Vector2 middle = viewer->GridToScreenPoint({2.f, 1.f}) + engine::Vector2(0, 20);
    auto before = colorAt(middle);
    Put("tent", {2, 1});
    // One short frame has to be enough; a second one would hide a delay.
    runtime->Frame(0.016);
    EXPECT_FALSE(colorAt(middle) == before);
}

TEST_F(Scenery, TreesThrowShadowsUnlessThePlayerWantsNone)
{
    Announce({0, 0});
    // Draws the same moment twice, with and without shadows, and counts the pixels that differ.
    // The frames take no time, so nothing moves between the two pictures. The switch is static and
    // has to be turned on again, or later tests would run without shadows.
    auto pixelsInShadow = [&]
    {
        runtime->Frame(0);
        const engine::Picture with = seen;
        engine::Cameras::shadows = false;
        runtime->Frame(0);
        engine::Cameras::shadows = true;
        int count = 0;
        for (int y = 0; y < seen.height; y++)
            for (int x = 0; x < seen.width; x++)
                count += !(with.at(x, y) == seen.at(x, y));
        return count;
    };
    runtime->Frame(0.5);
    // On the bare meadow the two pictures have to be equal, which also shows that nothing but
    // shadows can raise the count.
    EXPECT_EQ(pixelsInShadow(), 0);
    Put("tree_oak", {2, 1});
    runtime->Frame(0.5);
    EXPECT_GT(pixelsInShadow(), 1000);
}

// Things come before the ground they stand on, and into sight when the camera zooms out.
TEST_F(Scenery, WhatIsNearerCoversWhatIsBehind)
{
    // Needs a view whose look is already there, so frames have to run between putting a thing and
    // asking for its order.
    auto orderOf = [](uint64_t id)
    {
        auto* view = Game::InstanceManager::Current().Find<InstancedObject>(id);
        return view->object().GetInChildren<engine::SortingGroup>()->sortingOrder();
    };
    viewer->ChangeZoom(-5);
    Announce({0, 0});
    uint64_t behind = Put("tree_oak", {0, 2}), before = Put("stone", {0, 1});
    uint64_t farBehind = Put("tree_oak", {7, 2}), farBefore = Put("stone", {7, 1});
    runtime->Frame(0.1);
    runtime->Frame(0.1);
    EXPECT_GT(orderOf(before), orderOf(behind));
    // The second pair has to be out of sight up to here, or the zoom would bring nothing new into
    // view.
    ASSERT_FALSE(viewer->isTileVisible({7, 1}));
    viewer->ChangeZoom(5);
    runtime->Frame(0.5);
    runtime->Frame(0.5);
    EXPECT_GT(orderOf(farBefore), orderOf(farBehind));
}

// What the templates have to bring along for the code to be seen.
TEST_F(Scenery, PeopleBreatheInTheColdAndFadeWithTheWindThatCarriesThem)
{
    Announce({0, 0});
    // The cold has to be in the person's first record, as no other record for it follows.
    HumanoidController& person = Birth({0, 0}, [](auto& update) { update.status.envHeat = -40; });
    for (int i = 0; i < 30; i++)
        runtime->Frame(0.1);
    auto* breath = person.object().GetInChildren<engine::ParticleEmitter>();
    ASSERT_TRUE(breath);
    EXPECT_FALSE(breath->particles().empty());

    for (int journey = 0; journey < 2; journey++) // the second wind is the first one's view
    {
        auto wind = Record<ObjectTeleporterUpdate>("spirit_wind", IdentifierUtils::Encode({0, 0}));
        // The wind names the person it carries, and the person stays where it is in the registry.
        // The 1.5 seconds that follow are enough for it to fade.
        wind.attachedObject = person.instanceId();
        changes->Apply(wind, context);
        for (int i = 0; i < 15; i++)
            runtime->Frame(0.1);
        EXPECT_TRUE(person.hasFaded());
        // Taking back the wind has to undo the fading. Otherwise the second journey would start
        // with a person already faded, and its first check would prove nothing.
        ObjectManager::Current().RecycleObject(wind.instanceId);
        EXPECT_FALSE(person.hasFaded());
    }
}

// When a village comes into sight, its things exist at once and are seen a little later, just as if they had come
// alone.
TEST_F(Scenery, AFloodOfThingsLooksNoDifferent)
{
    Announce({0, 0});
    runtime->Frame(0.1);
    runtime->Frame(0.1);
    // A stack of three in a colour of its own, so that the comparison covers values which a view
    // has to pass on to its look.
    auto show = [&]
    {
        auto stone = Record("stone", IdentifierUtils::Encode({1, 1}));
        stone.currCountInStack = 3;
        stone.colorSequence = 5;
        changes->Apply(stone, context);
        return Game::InstanceManager::Current().Find<InstancedObject>(lastId);
    };
    // Waits until the view has got its look, for at most 200 frames or 2 seconds, and one frame
    // more for it to settle. The printed tree then stands for all that is compared.
    auto looks = [&](InstancedObject& view)
    {
        for (int i = 0; i < 200 && view.object().children().empty(); i++)
            runtime->Frame(0.01);
        runtime->Frame(0.1);
        return engine::Print(view.object());
    };
    InstancedObject* alone = show();
    std::string expected = looks(*alone);
    ObjectManager::Current().RecycleObject(lastId);
    // Without this the second stone could take over the first one's finished view from the pool,
    // and there would be no waiting to test.
    engine::PoolManager::Current().Purge();

    // The sticks fill x from -12 to 11 and y from 2 to 26, which leaves tile (1, 1) to the stone.
    for (int i = 0; i < 600; i++)
        Put("stick", {i % 24 - 12, i / 24 + 2});
    InstancedObject* late = show();
    // The view can be found at once, but its look still waits behind the 600 sticks.
    EXPECT_TRUE(late->object().children().empty());
    EXPECT_EQ(looks(*late), expected);

    for (int i = 0; i < 600; i++)
        Put("grass", {i % 24 - 12, i / 24 + 2});
    // The axe has no place of its own until somebody holds it. No frame runs between the new flood
    // and the check, so taking it up has to give it its look at once instead of letting it wait.
    auto axe = Record("axe_stone", 0);
    changes->Apply(axe, context);
    Birth({0, 0}, [&](auto& update) { update.primaryHeld = axe.instanceId; });
    EXPECT_FALSE(Game::InstanceManager::Current().Find<InstancedObject>(axe.instanceId)->object().children().empty())
        << "who takes it up sees it";
}

TEST_F(Scenery, WallsGiveWayWhereTheyHideTheOwnCharacter)
{
    Announce({0, 0});
    Put("wall_wood", {0, 0});
    auto* wall = Game::InstanceManager::Current().Find<InstancedObject>(lastId);
    engine::SceneObject* look = wall->object().child("look");
    // A wall shows either its full picture or the low one, so exactly one of the two has to be on
    // at each look. Two frames are given for the change.
    auto isCut = [&]
    {
        runtime->Frame(0.15);
        runtime->Frame(0.15);
        EXPECT_NE(look->Get<engine::SpriteRenderer>()->enabled(), look->child("low")->active());
        return look->child("low")->active();
    };
    EXPECT_FALSE(isCut());
    wall->OnSeeThroughModeChanged(ESeeThroughMode::automatic);
    // The wall stands at (0, 0) and the pairs are places of the character. The wall has to give
    // way up to 5 tiles to the side and 4 behind: (5, 4) is the last place that counts, (6, 4) and
    // (0, 5) lie just outside, and (0, -1) is in front of it.
    for (auto [x, y, hides] : {std::tuple(0, 0, true), {5, 4, true}, {6, 4, false}, {0, 5, false}, {0, -1, false}})
    {
        wall->OnViewingCenterChanged({x, y});
        EXPECT_EQ(isCut(), hides) << x << ' ' << y;
    }
    // The character still stands in front, where the wall was whole a moment ago, so only the mode
    // can have cut it.
    wall->OnSeeThroughModeChanged(ESeeThroughMode::all);
    EXPECT_TRUE(isCut());
}

// Its wheel stays on the ground, whatever the hand does, and turns with the way.
TEST_F(Scenery, ACartRollsBehindWhoeverPullsIt)
{
    Announce({0, 0});
    // Parent 0 gives the cart no tile; the person's record, which names it as held, takes it up.
    auto cart = Record<GenericContainerUpdate>("cart", 0);
    changes->Apply(cart, context);
    HumanoidController& person = Birth({4, 0}, [&](auto& update) { update.primaryHeld = cart.instanceId; });
    engine::SceneObject* look = person.heldObject()->gameObject()->child("look");
    for (int i = 0; i < 20; i++) // until the arms have taken it
        runtime->Frame(0.05);
    EXPECT_NEAR(look->child("rim")->worldPosition().y, 0, 0.05f);
    float before = look->child("wheel")->angles().z;
    person.SetPosition({4.1f, 0, 0});
    runtime->Frame(0.1);
    // A wheel turns by way through radius: 0.1 / 0.195 is 0.513 radians, times 57.3 about 29.4
    // degrees. The angle gets smaller when the cart moves towards greater x.
    EXPECT_NEAR(before - look->child("wheel")->angles().z, 0.1f / 0.195f * 57.3f, 1);
}

TEST_F(Scenery, WhatAHolderCarriesFallsWhenItIsPutDown)
{
    Announce({0, 0});
    auto shovel = Record<GenericHolderUpdate>("shovel", 0);
    Put("charcoal.glowing", {5, 5});
    // The coal was recorded after the shovel, so lastId is the coal's. It lies on a tile of its
    // own until the shovel's record claims it.
    shovel.heldObject = lastId;
    auto* coal = Game::InstanceManager::Current().Find<InstancedObject>(lastId);
    changes->Apply(shovel, context);
    Birth({0, 0}, [&](auto& update) { update.primaryHeld = shovel.instanceId; });
    runtime->Frame(0.1);
    float height = coal->position().y;
    EXPECT_GT(height, 0.3f);
    // This is the place relative to the shovel, unlike coal->position(), and so it can be compared
    // again when somebody else holds the shovel elsewhere.
    const engine::Vector3 onBlade = coal->object().position();
    shovel.parentId = IdentifierUtils::Encode({1, 0});
    changes->Apply(shovel, context);
    runtime->Frame(0.2);
    // The fall starts slowly: after 0.2 seconds only an eighth of the height is gone, so from 0.4
    // it would be at 0.35. An even fall that ends within the half second allowed here would have
    // lost two fifths.
    EXPECT_NEAR(coal->position().y, height * 7 / 8, 0.05f);
    runtime->Frame(0.3);
    EXPECT_NEAR(glm::distance(coal->position(), {1, 0, 0}), 0, 0.01f);

    HumanoidController& next = Birth({0, 0}, [&](auto& update) { update.primaryHeld = shovel.instanceId; });
    runtime->Frame(0.1);
    // The coal wasn't named again, so it has to come along with the shovel and lie on the blade
    // exactly as before.
    EXPECT_TRUE(coal->object().IsBelow(*next.heldObject()->gameObject()));
    EXPECT_NEAR(glm::distance(coal->object().position(), onBlade), 0, 0.001f);
    Put("charcoal.glowing", {3, 3});
    changes->Apply(Protocol::Changes::GenericHolderUpdate(shovel), context);
}

// The action manager asks for somebody's knowledge; here there is none.
struct Ignorance : IKnowledge
{
    bool HasKnowledgeOf(uint32_t) const override { return false; }
};

// The server takes the food away in the commit that tells of the meal.
TEST_F(Scenery, WhatIsEatenReachesTheMouth)
{
    Announce({0, 0});
    // Plays a meal in the order in which the client hears of it: the reaction before the changes,
    // the changes themselves, the reaction after them. With the last piece, hands and food are
    // gone before the second reaction. The person's record is a copy, so emptying its hands leaves
    // the caller's alone.
    auto eat = [&](uint64_t itemId, HumanoidUpdate person, bool isLast)
    {
        auto& eater = *Game::PlayerManager::Current().FindPlayer(person.instanceId);
        ReactionContext meal{.type = ActionType::EAT, .targetId = person.instanceId, .itemId = itemId};
        eater.PreActionReaction(meal, Game::ActionManager(Game::ActionsContainer(0), Ignorance()));
        if (isLast)
        {
            person.primaryHeld = person.secondaryHeld = 0;
            changes->Apply(person, context);
            changes->Apply(ObjectRemoved{itemId});
        }
        eater.PostActionReaction(meal);
    };
    // The last piece and one of several in the front hand, then the last piece in the back hand.
    for (auto [isLast, inFront] : {std::pair(true, true), {false, true}, {true, false}})
    {
        SCOPED_TRACE(fmt::format("last {}, front hand {}", isLast, inFront));
        uint64_t berries = Put("berries", {5, 5});
        HumanoidUpdate record;
        HumanoidController& eater = Birth({0, 0},
            [&](HumanoidUpdate& update)
            {
                (inFront ? update.primaryHeld : update.secondaryHeld) = berries;
                // Kept with the id it was given and the food in its hand, so that the meal can
                // send the same person again.
                record = update;
            });
        const auto& hand = inFront ? *eater.currentRig()->frontHand : *eater.currentRig()->backHand;
        runtime->Frame(0.1);
        const float lowered = hand.worldPosition().y;
        eat(berries, record, isLast);
        // After 0.4 seconds the hand has to be up and still show the food, even if the item was
        // removed when the meal began.
        for (int i = 0; i < 4; i++)
            runtime->Frame(0.1);
        EXPECT_GT(hand.worldPosition().y, lowered + 0.2f);
        EXPECT_TRUE(hand.GetInChildren<engine::SpriteRenderer>()->visible());
        EXPECT_EQ(hand.children().size(), 1u);
        runtime->Frame(0.1);
        runtime->Frame(0.1);
        // Now 0.6 seconds have gone by. What the hand showed of the last piece has to go, while
        // food that is left over stays.
        EXPECT_EQ(hand.children().size(), isLast ? 0u : 1u);
    }
}

// Also of what the blow has felled.
TEST_F(Scenery, ABlowIsHeardWhenItLands)
{
    engine::Mixer mixer(*runtime);
    auto& sounds = engine::NewObject("sounds").Add<SoundDelegationManager>();
    auto& source = sounds.object().Add<engine::AudioSource>();
    runtime->Frame(1);
    Announce({0, 0});
    HumanoidController& worker = Birth({0, 0});
    uint64_t tree = Put("tree_oak", {1, 0});
    worker.selfPerformedAction(true);
    worker.actionSoundEvent(
        *Game::InstanceManager::Current().Find<IObject>(tree), Data::StringManager::StringId("chop"), 1);
    // The tree goes before the sound is due. Its place has to be remembered from the time of the
    // blow, as the source is expected at (1, 0, 0) in the end.
    changes->Apply(ObjectRemoved{tree});
    runtime->Frame(0.25);
    // The blow lands between 0.25 and 0.35 seconds after the event, and these two checks lie on
    // either side of it.
    EXPECT_FALSE(source.playing());
    runtime->Frame(0.1);
    EXPECT_TRUE(source.playing());
    EXPECT_EQ(source.object().position(), engine::Vector3(1, 0, 0));
}

// Walking into the lake, one goes on hearing the same water, and the meadow from behind.
TEST_F(Scenery, TheLandIsHeard)
{
    engine::Mixer mixer(*runtime);
    Announce({0, 0});
    HumanoidController& self = Birth({3, 0});
    Game::PlayerManager::Current().SetSelfInstanceId(self.instanceId());
    Game::PlayerManager::Current().selfPlayer(&self);

    auto& ambience = engine::NewObject("ambience").Add<AmbientSoundManager>();
    auto* first = &engine::NewObject("first").Add<engine::AudioSource>();
    auto* second = &engine::NewObject("second").Add<engine::AudioSource>();
    first->loop = second->loop = true;
    ambience.currentBiomeAudioSrc = first;
    ambience.closeBiomeAudioSrc = second;
    ambience.sounds = {{zell::data::BiomeId::savanna, engine::SoundClip::Find("savanna")},
        {zell::data::BiomeId::lake, engine::SoundClip::Find("water")}};
    runtime->Frame(0.1);
    EXPECT_TRUE(first->playing() && second->playing());
    // Seen from x = 3, the nearest tile of the lake is its eastern edge at x = -1.
    EXPECT_EQ(second->object().position(), engine::Vector3(-1, 0, 0));

    double before = second->time();
    self.SetPosition({-2, 0, 0});
    runtime->Frame(0.11);
    // The two sources change their roles instead of their clips. The water's time goes on by the
    // 0.11 seconds of the frame, so it neither starts anew nor skips.
    EXPECT_EQ(ambience.currentBiomeAudioSrc, second);
    EXPECT_NEAR(second->time(), before + 0.11, 1e-4);
    // Now the meadow is the land next door, and its sound comes from its nearest tile, at x = 0.
    EXPECT_EQ(first->object().position(), engine::Vector3(0, 0, 0));
    EXPECT_EQ(first->spatialBlend, 1);

    ambience.SetSelfIndoors(true);
    runtime->Frame(0.2);
    EXPECT_FALSE(first->playing() || second->playing());
    ambience.SetSelfIndoors(false);
    runtime->Frame(0.2);
    EXPECT_TRUE(first->playing() && second->playing());
}

// Also when its view has lain elsewhere before, and the ground comes later.
TEST_F(Scenery, WhatLiesInShallowWaterLiesOnItsGround)
{
    Announce({0, 0});
    // Puts a stone, lets something happen and returns the height of its look. The view is given
    // back at the end, so that the next call can get it from the pool with the old depth still to
    // be forgotten.
    auto depthAfter = [&](TilePosition tile, const std::function<void()>& meanwhile)
    {
        Put("stone", tile);
        runtime->Frame(0.1);
        runtime->Frame(0.1);
        meanwhile();
        for (int i = 0; i < 5; i++)
            runtime->Frame(0.1);
        float depth =
            Game::InstanceManager::Current().Find<InstancedObject>(lastId)->object().child("look")->worldPosition().y;
        ObjectManager::Current().RecycleObject(lastId);
        return depth;
    };
    EXPECT_EQ(depthAfter({4, 4}, [] {}), 0);
    // The map knows of the block but has no ground for it yet. Tile (-68, 4) lies in it, and the
    // announcement during the second call makes it part of a lake.
    map->AddAwaredChunk({-72, 0});
    EXPECT_LT(depthAfter({-68, 4}, [&] { Announce({-68, 4}); }), -0.3f);
}

// Ten minutes over land that comes into sight with all that grows there, and goes again.
TEST_F(Scenery, WalkingOnNeedsNoMoreAndMore)
{
    engine::LogCapture log; // each block that goes is told there
    // Nobody looks at these 6000 frames, so they aren't drawn or captured.
    runtime->draw.RemoveAll();
    populate = [this](TilePosition block)
    {
        // Four trees and four tufts of grass in each block. The rows 0, 3, 6, 1, 4, 7, 2, 5 are
        // all different, so no two of them share a tile.
        for (int i = 0; i < 8; i++)
            Put(i % 2 ? "tree_oak" : "grass", block + TilePosition(i, i * 3 % 8));
    };
    int64_t afterOneMinute = 0;
    int tiles = 0;
    for (int step = 0; step < 6000; step++)
    {
        float angle = float(step) * 2 * std::numbers::pi_v<float> / 600; // once around in a minute
        target->object().position({60 * std::cos(angle), 0, 60 * std::sin(angle)});
        Announce(ToTile(target->object().position()));
        runtime->Frame(0.1);
        // Two rounds are over by now, so what is pooled for reuse has been filled. The last step
        // ends about 0.6 tiles short of this same place, which makes the two counts comparable.
        if (step == 1200)
        {
            afterOneMinute = runtime->liveObjects();
            tiles = viewer->builtTiles();
        }
    }
    // Not one object more is allowed after eight further rounds; what goes has to be used again or
    // destroyed.
    EXPECT_EQ(runtime->liveObjects(), afterOneMinute);
    EXPECT_NEAR(viewer->builtTiles(), tiles, tiles / 8.0);
}
