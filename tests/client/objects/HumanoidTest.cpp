/*
 * Checks people and what hangs on them: things held and worn, others carried, mounts, death, work
 * and walking. Most tests edit one record of a person and send it again, then compare the
 * controllers, the events raised or the scene tree. Who is where follows from two sides that may
 * disagree, the holder's record and the record of the thing held, and many tests send just one of
 * them. Listeners are added after the first showing where that showing should not be counted.
 */
#include "client/objects/animals/AnimalController.h"
#include "client/objects/people/HumanoidController.h"
#include "client/objects/people/PhantomObjectController.h"
#include "tests/client/objects/Island.h"

#include <gmock/gmock.h>

using namespace Protocol::Changes;
using Data::WearMode;

struct HumanoidTest : testing::Test, Island
{
    // Stays between calls of Show, so every field a test has set is sent again until the test sets
    // it back.
    HumanoidUpdate ada = Record<HumanoidUpdate>("person.adult", 7, At(2, 2));

    HumanoidController& Show()
    {
        Apply(ada);
        return *Find<HumanoidController>(7);
    }
};

TEST_F(HumanoidTest, HandsAndClothes)
{
    // The things name person 7 as their parent before she is shown. Her record then says by id
    // which goes into the hand, on the head and on the feet.
    Put("stone", 1, 7);
    Put("hat", 2, 7);
    Put("shoe", 3, 7);
    ada.primaryHeld = 1;
    ada.clothingHead = 2;
    ada.clothingFeet = 3;
    auto& person = Show();
    Commit();
    EXPECT_EQ(person.heldObject(), Find(1));
    // Being held also shows in the scene tree: the stone hangs directly below the front hand of
    // the rig.
    EXPECT_EQ(Find(1)->object().parent(), person.currentRig()->frontHand.get());
    EXPECT_EQ(Find(2)->visualisationMode(), VisualisationMode::WORN);
    EXPECT_EQ(person.clothingWarmth(), 7);
    EXPECT_EQ(person.bodyProtection(), 1);
    auto phantoms = [&] { return runtime.Count<PhantomObjectController>(); };
    EXPECT_EQ(phantoms(), 1) << "the other shoe";

    // Grown old, the person has another body and still holds and wears all of it.
    ObjectRigController* before = person.currentRig();
    // Another state brings another rig. Whatever hung on the old one has to be moved over, or it
    // would vanish with it. The old pointer is only compared.
    ada.stateName = "baby";
    Show();
    EXPECT_NE(person.currentRig(), before);
    for (uint64_t id : {1, 2, 3})
        EXPECT_TRUE(Find(id)->object().IsBelow(person.currentRig()->object())) << id;
    EXPECT_EQ(phantoms(), 1);

    // Zero means nothing is worn there. The second shoe goes at once, although no record of the
    // shoe itself was sent.
    ada.clothingFeet = 0;
    Show();
    EXPECT_EQ(phantoms(), 0);
    // Ada's record still names the stone, yet the stone's own newer record decides, and her hand
    // is empty without another Show.
    Put("stone", 1, At(3, 3)); // laid down
    EXPECT_EQ(person.heldObject(), nullptr);
}

TEST_F(HumanoidTest, NobodyHoldsWhoeverHoldsHim)
{
    auto bob = Record<HumanoidUpdate>("person.baby", 8, At(3, 2));
    Apply(bob);
    engine::LogCapture log;
    // Hand and head both name the person herself, which gives two of the four messages counted
    // below.
    ada.primaryHeld = ada.clothingHead = 7; // herself
    auto& person = Show();
    EXPECT_EQ(person.heldObject(), nullptr);
    EXPECT_EQ(person.clothing(WearMode::HEAD), nullptr);
    ada.primaryHeld = 8;
    Show();
    bob.parentId = 7;
    // Bob lies in Ada's hand and claims to hold her in turn. That would close a circle in the
    // scene tree, so it is refused. The messages are two for the first Show, one for the head when
    // she is shown again, and one for this.
    bob.primaryHeld = 7;
    Apply(bob);
    Commit();
    EXPECT_EQ(person.heldObject(), Find(8));
    EXPECT_EQ(person.parent(), nullptr);
    EXPECT_EQ(log.Count("can't be inside itself"), 4);
    changes.Apply(ObjectRemoved{7});
    EXPECT_FALSE(Find(8));
}

TEST_F(HumanoidTest, WhatWasLetGoWithoutAPlaceGoesToo)
{
    Put("stone", 1, 7);
    ada.primaryHeld = 1;
    Show();
    // The stone is neither held nor laid anywhere, so it stays with the person. No commit runs
    // here, so its id is in the list only because it goes when she is removed.
    ada.primaryHeld = 0; // and nothing is said of the stone
    Show();
    std::vector<uint64_t> gone;
    auto listening = Game::InstanceManager::Current().objectRemovedEvent.Add([&](uint64_t id) { gone.push_back(id); });
    changes.Apply(ObjectRemoved{7});
    EXPECT_THAT(gone, testing::UnorderedElementsAre(1, 7));
}

TEST_F(HumanoidTest, TheOwnCharacterStaysWhateverTheServerDoes)
{
    // Has to be known before the records come, as it is what sets person 7 apart from everyone
    // else.
    Game::PlayerManager::Current().SetSelfInstanceId(7);
    Apply(Record<HumanoidUpdate>("person.adult", 8, At(4, 4)));
    HumanoidController& self = Show();
    auto mother = Record<HumanoidUpdate>("person.adult", 8, At(4, 4));
    // Once the mother holds the own character, it takes her tile (4, 4). It keeps that tile after
    // both removals and after the stone record with its id, which names (5, 5).
    mother.primaryHeld = 7;
    Apply(mother);
    EXPECT_EQ(self.parent(), Find(8));
    changes.Apply(ObjectRemoved{8});
    changes.Apply(ObjectRemoved{7});
    engine::LogCapture log;
    Put("stone", 7, At(5, 5));
    runtime.Frame(0.01);
    EXPECT_EQ(Find(7), &self);
    EXPECT_TRUE(self.object().activeInTree());
    EXPECT_EQ(self.gridPosition(), TilePosition(4, 4));
}

TEST_F(HumanoidTest, WhoeverHasAPlaceAtTheEndOfACommitStays)
{
    // Only the state at the commit counts. The first record leaves the person without a place, the
    // second gives one before Commit recycles what is still dangling.
    ada.parentId = At(100, 0); // beyond the known world
    Show();
    ada.parentId = At(2, 2);
    Show();
    Commit();
    EXPECT_TRUE(Find(7));
}

TEST_F(HumanoidTest, ArmsFollowWhatTheyHold)
{
    Put("stone", 1, 7);
    Put("beam", 2, 7);
    Apply(Record<HumanoidUpdate>("person.baby", 3, At(1, 1)));
    auto& person = Show();
    std::string poses;
    auto listen = [&](ObjectEvents::ArmsFrozenEvent& event, const char* name)
    { return event.Add([&, name](bool on) { poses += (on ? "+" : "-") + std::string(name); }); };
    auto both = listen(person.bothArmFrozenEvent, "both"), main = listen(person.mainArmFrozenEvent, "main"),
         baby = listen(person.holdBabyEvent, "baby");
    // The cases build on each other, since only changes are told. From the beam to the baby the
    // baby pose begins and the one for both arms ends; letting go then ends the baby pose. The
    // stone needs no pose, and "main" is never told.
    struct
    {
        uint64_t held;
        const char* poses;
    } cases[] = {{1, ""}, {2, "+both"}, {3, "+baby-both"}, {0, "-baby"}};
    for (auto& [held, expected] : cases)
    {
        poses.clear();
        ada.primaryHeld = held;
        Show();
        person.OnRemoveChild(*Find(1)); // brings the poses up to date
        EXPECT_EQ(poses, expected) << held;
    }
    // The last case has already emptied the hand, yet the baby counts as held until its own record
    // gives it a tile.
    EXPECT_TRUE(Find<HumanoidController>(3)->isHeldByOther());
    Apply(Record<HumanoidUpdate>("person.baby", 3, At(4, 4)));
    EXPECT_FALSE(Find<HumanoidController>(3)->isHeldByOther());
    EXPECT_EQ(Find<HumanoidController>(3)->gridPosition(), TilePosition(4, 4));
}

TEST_F(HumanoidTest, PeopleFadeInAndOut)
{
    struct Shown
    {
        bool appears, animated;
    };
    std::vector<std::pair<bool, bool>> shown;
    auto& person = Show(); // has just been born
    EXPECT_FLOAT_EQ(person.materializeETA(), float(runtime.timeline.clock.time()) + 4);
    auto listening = person.materializeChanged.Add(
        [&](IObject&, bool appears, bool animated) { shown.emplace_back(appears, animated); });
    // The same record again changes nothing and so raises no event.
    Show();
    EXPECT_TRUE(shown.empty());
    ada.status.deathReason = HumanoidStatus::DeathReason::Starvation;
    ada.status.deathTime = 10;
    Show();
    // Death makes the person disappear exactly once, and without animation.
    EXPECT_THAT(shown, testing::ElementsAre(std::pair(false, false)));
}

// Whether one saw them die or finds them dead.
TEST_F(HumanoidTest, ThingsGoAndComeBackWithTheDead)
{
    auto pack = Record<GenericContainerUpdate>("basket", 3, 7);
    Put("shoe", 2, 7);
    Put("stone", 4, 3);
    pack.containedIds = {4};
    Apply(pack);
    ada.clothingFeet = 2;
    ada.primaryHeld = 3;
    // Writes one sign for each view in the person's tree, "-" for faded and "+" for visible, so
    // the length also tells how many there are.
    auto faded = [&]
    {
        std::string text;
        auto all = [&](InstancedObject& view) { text += view.hasFaded() ? '-' : '+'; };
        Find(7)->object().ForEach<InstancedObject>(engine::Inactive::Include, all);
        return text;
    };
    for (bool seen : {true, false})
    {
        // In the first round she is shown alive and then dies. In the second the record already
        // says dead, so the first sight of her is a dead person, and the result must be the same.
        if (seen)
            Show();
        ada.status.deathReason = HumanoidStatus::DeathReason::Age;
        ada.status.deathTime = 100;
        Show();
        EXPECT_EQ(faded(), "-----") << "person, two shoes, basket, stone";
        // Taken out of the basket of the dead, the stone must become visible again at once.
        Put("stone", 4, At(3, 3)); // somebody else can have it
        EXPECT_FALSE(Find(4)->hasFaded());

        // Recycling the person takes along what she still has, so shoe, stone and basket are sent
        // anew for the next round.
        ObjectManager::Current().RecycleObject(7);
        Put("shoe", 2, 7);
        Put("stone", 4, 3);
        Apply(pack);
    }
}

TEST_F(HumanoidTest, TheOwnDeathIsToldOnce)
{
    Game::PlayerManager::Current().SetSelfInstanceId(7);
    int deaths = 0;
    // Adds up ages instead of counting, so 30 proves both a single event and the right age;
    // telling it twice would give 60.
    auto listening = HumanoidController::selfDeathEvent.Add([&](float age, auto) { deaths += int(age); });
    ada.status.age = 30;
    Show();
    EXPECT_EQ(deaths, 0);
    ada.status.deathReason = HumanoidStatus::DeathReason::Wound;
    Show();
    Show();
    EXPECT_EQ(deaths, 30);
}

TEST_F(HumanoidTest, WorkIsShownStrokeByStroke)
{
    auto& person = Show();
    runtime.Frame(1);
    int strokes = 0;
    auto listening =
        person.onAnimationChanged.Add([&](IObject&, EAnimType type) { strokes += type == EAnimType::doing; });
    // The action is reported in each of 120 frames, which is two seconds. Only four strokes come
    // of it, so a report during a stroke doesn't start another.
    for (int frame = 0; frame < 120; frame++, runtime.Frame(1.0 / 60))
        person.selfPerformedAction(false);
    EXPECT_EQ(strokes, 4);
}

TEST_F(HumanoidTest, PeopleWalkTheServersPath)
{
    auto& person = Show();
    // Two steps of one tile at speed 2 take one second or 60 frames; the 70 frames below leave
    // some to spare.
    ada.path = {{2, 2}, {3, 2}, {3, 3}};
    ada.status.speed = 2;
    ada.pathServerStamp = 1;
    Show();
    EXPECT_EQ(person.currentAnimation(), EAnimType::moving);
    EXPECT_EQ(person.pathDestPos(), TilePosition(3, 3));
    ada.status.dashing = true;
    // Hands over the status alone, without a new path: the gait changes on the way and the
    // destination stays.
    person.UpdateStatus(ada.status);
    EXPECT_EQ(person.currentAnimation(), EAnimType::running) << "on the way";
    for (int frame = 0; frame < 70; frame++)
        runtime.Frame(1.0 / 60);
    EXPECT_EQ(person.gridPosition(), TilePosition(3, 3));
    EXPECT_EQ(person.currentAnimation(), EAnimType::ground);
}

TEST_F(HumanoidTest, RidersSitInTheirPlaces)
{
    auto horse = Record<AnimalUpdate>("horse", 20, At(5, 5));
    Show();
    Apply(Record<HumanoidUpdate>("person.baby", 8, At(1, 1)));
    // The order of the list gives the places: the first id drives, the second is the passenger.
    // Both take the tile of the horse, whatever their own records said.
    horse.riderIds = {7, 8};
    Apply(horse);
    auto *first = Find<HumanoidController>(7), *second = Find<HumanoidController>(8);
    auto* mount = Find<AnimalController>(20);
    EXPECT_TRUE(first->isMountedAsDriver());
    EXPECT_TRUE(second->isMountedAsPassenger());
    EXPECT_FALSE(mount->hasEmptyRidingSlot());
    EXPECT_EQ(second->gridPosition(), TilePosition(5, 5));

    // The first one gets off; the second moves up.
    horse.riderIds = {8};
    Apply(horse);
    // The horse no longer lists Ada, and her own record now puts her back on tile (2, 2).
    Show();
    EXPECT_FALSE(first->isMounted());
    EXPECT_EQ(first->gridPosition(), TilePosition(2, 2));
    EXPECT_TRUE(second->isMountedAsDriver());
    EXPECT_TRUE(mount->hasEmptyRidingSlot());

    mount->speed(5);
    EXPECT_EQ(mount->currentAnimation(), EAnimType::moving);
    // Speed 5 itself is still a walk; only what is above it is a run.
    mount->speed(5.01f);
    EXPECT_EQ(mount->currentAnimation(), EAnimType::running);

    changes.Apply(ObjectRemoved{20});
    EXPECT_FALSE(Find(8)) << "goes with its mount";
    EXPECT_TRUE(Find(7));
}
