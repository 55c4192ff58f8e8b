/*
 * Checks how things behave in containers, under a tap, in sound and in animation, using views
 * copied from the game's own templates. The fixture registers the component types that those
 * templates and the inline scenes name, so it has to run before anything is shown or copied. The
 * tests then call the controllers directly and look at the scene objects they changed.
 */
#include "client/map/WorldMap.h"
#include "client/objects/RegisterObjects.h"
#include "client/puppet/RegisterPuppet.h"
#include "client/wings/views/DeprecatedContainerController.h"
#include "client/wings/views/ObjectSounds.h"
#include "client/wings/views/ObserverGestureController.h"
#include "client/wings/views/ScorpiderAnimController.h"
#include "engine/sound/RegisterSound.h"
#include "tests/client/kit/KitFixture.h"

using namespace engine;

namespace
{

struct SlotsTest : KitTest
{
    SlotsTest()
    {
        RegisterObjects();
        RegisterPuppet();
        ComponentType::Register<ContainerSlotController, DeprecatedContainerController, ObjectSounds,
            ScorpiderAnimController>();
    }
    // Without a parent the thing stands by itself. The returned reference belongs to the scene,
    // not to the caller.
    DeprecatedObjectController& Thing(SceneObject* parent = nullptr, Vector3 place = Vector3(0))
    {
        SceneObject& made = Copy(*templates.Get("wings/Thing"), parent);
        made.position(place);
        return *made.Get<DeprecatedObjectController>();
    }
};

} // namespace

TEST_F(SlotsTest, WhatComesFirstLiesInFront)
{
    Show(
        R"(<object name="box"><object name="1"><ContainerSlotController/></object><object name="2"><ContainerSlotController/></object>
        <DeprecatedContainerController><slot>1</slot><slot>2</slot></DeprecatedContainerController></object>)");
    auto& box = Get<DeprecatedContainerController>("box");
    auto &apple = Thing(), &pear = Thing(), &plum = Thing();
    // PushBack tells by its result whether a slot was free, so the third thing is turned away from
    // two slots.
    EXPECT_TRUE(box.PushBack(apple) && box.PushBack(pear));
    EXPECT_FALSE(box.PushBack(plum));
    EXPECT_FALSE(apple.IsCollidable());
    EXPECT_EQ(box.PopFront(), &apple);
    EXPECT_TRUE(apple.IsCollidable());
    // Taking the front one moves the rest up: the pear is now in slot 1, and slot 2 is empty.
    EXPECT_EQ(Get<ContainerSlotController>("box/1").contained(), &pear);
    EXPECT_EQ(box.PopBack(), &pear);
    EXPECT_EQ(box.PopBack(), nullptr);
}

TEST_F(SlotsTest, ATapMeansWhatLiesThere)
{
    SceneObject& map = NewObject("map");
    map.Add<WorldMap>();
    auto &here = Thing(&map, {2, 0, 3}), &beside = Thing(&map, {3, 0, 3});
    Frame();
    using Gestures = ObserverGestureController;
    // A tap is given as x and z on the ground and goes to the nearest tile: (2.2, 2.9) belongs to
    // (2, 3), and (3.2, 2.9) to (3, 3). At (7, 7) there is no candidate, hence null.
    EXPECT_EQ(Gestures::FilterTapOnCandidates({2.2f, 2.9f}, {&here, &beside}), &here);
    EXPECT_EQ(Gestures::FilterTapOnCandidates({3.2f, 2.9f}, {&here, &beside}), &beside);
    EXPECT_EQ(Gestures::FilterTapOnCandidates({7, 7}, {&here, &beside}), nullptr);
}

TEST_F(SlotsTest, WhatHappensToAThingIsHeardWhereItHappens)
{
    resources.AddFolder(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "../../content"); // sounds
    RegisterSound();
    Mixer mixer(*runtime);
    Show(R"(<object name="place"><ObjectSounds source="speaker"/>
        <object name="speaker"><AudioSource/></object><object name="fire" template="wings/Fire"/></object>)");
    auto& speaker = Get<AudioSource>("place/speaker");
    auto& fire = Get<DeprecatedObjectController>("place/fire");
    Frame();
    EXPECT_FALSE(speaker.playing());
    fire.JustUsed({3, 4});
    fire.JustAte({3, 4});
    EXPECT_TRUE(speaker.playing());
    // The tile (3, 4) is the world position (3, 0, 4), so the speaker has been moved away from
    // where the scene placed it.
    EXPECT_NEAR(glm::distance(speaker.object().worldPosition(), {3, 0, 4}), 0, 0.01f);
}

TEST_F(SlotsTest, AScorpiderIsHiddenInItsNetAndStirsWhileItSits)
{
    SceneObject& made = Copy(*templates.Get("wings/Scorpider"));
    auto& view = *made.Get<DeprecatedObjectController>();
    SceneObject& look = *made.child("Parts/look");
    auto stirs = [&]
    {
        // The loop below returns as soon as it sees Idle2, so an earlier call may have left that
        // state running. These 1.2 seconds let it end, otherwise it would be counted again.
        for (int i = 0; i < 12; i++) // it may be stirring still
            Frame(0.1);
        // Six seconds in steps of 0.1. A false result means that the whole span went by without
        // stirring.
        for (int i = 0; i < 60; i++)
            if (Frame(0.1); look.Get<Animator>()->state() == "Idle2")
                return true;
        return false;
    };
    EXPECT_TRUE(stirs());
    view.onStateChanged(view, "net");
    // Hiding is done by scale, so the object stays active and a scale of 1 brings it back.
    EXPECT_EQ(look.scale().x, 0);
    EXPECT_FALSE(stirs());
    view.onStateChanged(view, "default");
    EXPECT_EQ(look.scale().x, 1);
    EXPECT_TRUE(stirs());
}
