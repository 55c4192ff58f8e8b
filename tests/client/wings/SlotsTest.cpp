#include "client/map/WorldMap.h"
#include "client/objects/RegisterObjects.h"
#include "client/puppet/RegisterPuppet.h"
#include "client/wings/views/DeprecatedContainerController.h"
#include "client/wings/views/ObserverGestureController.h"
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
        ComponentType::Register<ContainerSlotController, DeprecatedContainerController>();
    }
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
    EXPECT_TRUE(box.PushBack(apple) && box.PushBack(pear));
    EXPECT_FALSE(box.PushBack(plum));
    EXPECT_FALSE(apple.IsCollidable());
    EXPECT_EQ(box.PopFront(), &apple);
    EXPECT_TRUE(apple.IsCollidable());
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
    EXPECT_EQ(Gestures::FilterTapOnCandidates({2.2f, 2.9f}, {&here, &beside}), &here);
    EXPECT_EQ(Gestures::FilterTapOnCandidates({3.2f, 2.9f}, {&here, &beside}), &beside);
    EXPECT_EQ(Gestures::FilterTapOnCandidates({7, 7}, {&here, &beside}), nullptr);
}
