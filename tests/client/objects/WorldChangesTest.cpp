/*
 * Applies records to a small world without drawing it and checks which views come of them, where
 * they are and when they go. A record makes a view or updates the one with its id. Containers and
 * holders claim things by id, and the commit at the end takes away whatever nobody has claimed and
 * has no place. Views that go return to a pool, so the tests also watch that nothing of their
 * former use remains.
 */
#include "client/objects/containers/GenericContainerController.h"
#include "client/objects/things/GenericHolderController.h"
#include "client/objects/things/GenericObjectController.h"
#include "client/objects/things/HeatStationController.h"
#include "client/objects/things/TribeAccessorController.h"
#include "tests/client/objects/Island.h"

#include <gtest/gtest.h>

using namespace Protocol::Changes;

TEST(WorldChanges, AThingGetsAViewWithItsValues)
{
    Island island;
    auto record = Island::Record("stone.sharp", 5, Island::At(3, 4));
    record.currCountAsSource = 2;
    record.durability = 30;
    record.colorSequence = 2;
    island.Apply(record);

    auto* stone = island.Find<GenericObjectController>(5);
    ASSERT_TRUE(stone);
    EXPECT_EQ(island.map.GetObject({3, 4}, "object"), stone);
    EXPECT_EQ(stone->position(), engine::Vector3(3, 0, 4));
    EXPECT_EQ(stone->fullName(), "stone.sharp");
    EXPECT_EQ(stone->GetCurrSourceCount(), 2);
    EXPECT_EQ(stone->colorSequence(), 2u);

    int stateChanges = 0;
    auto listening = stone->onStateChanged.Add([&](IObject&, const std::string&) { stateChanges++; });
    // The same record again has to update the same view and tell of no change; only the new state
    // name below is news.
    island.Apply(record);
    EXPECT_EQ(island.Find(5), stone) << "the same view";
    EXPECT_EQ(stateChanges, 0);
    record.stateName = "default";
    island.Apply(record);
    EXPECT_EQ(stateChanges, 1);
}

TEST(WorldChanges, WhatHasNoPlaceGoesWithTheCommit)
{
    Island island;
    island.Put("stone", 1, Island::At(1, 1));
    island.Put("stone", 2, Island::At(1, 1));   // takes the tile of the first
    island.Put("stone", 3, 77);                 // in something that nobody knows
    island.Put("stone", 4, Island::At(100, 0)); // beyond the known world
    island.Put("stone", 6, 77);
    auto basket = Island::Record<GenericContainerUpdate>("basket", 5, Island::At(2, 2));
    // The list decides: 6 is taken in although its own record names 77 as its parent, and 99,
    // which doesn't exist, is passed over.
    basket.containedIds = {6, 99};
    island.Apply(basket);
    // Until the commit, things without a place may still be claimed. Now 1 goes, having lost its
    // tile, as do 3 and 4.
    island.Commit();

    std::vector<uint64_t> left;
    for (uint64_t id = 1; id <= 6; id++)
        if (island.Find(id))
            left.push_back(id);
    EXPECT_EQ(left, (std::vector<uint64_t>{2, 5, 6}));
    EXPECT_EQ(island.Find(6)->parent(), island.Find(5));
    EXPECT_EQ(island.map.GetObject({1, 1}, "object"), island.Find(2));
}

TEST(WorldChanges, ARecycledViewStartsClean)
{
    Island island;
    auto record = Island::Record("stone.sharp", 1, Island::At(1, 1));
    record.colorSequence = 2;
    island.Apply(record);
    InstancedObject* view = island.Find(1);
    // A lease ends with this use of the view. It has to stay empty when the same object comes back
    // as another thing, where a plain pointer would seem valid.
    engine::Lease<InstancedObject> outside = view;
    island.changes.Apply(ObjectRemoved{1});
    EXPECT_FALSE(outside);
    EXPECT_FALSE(island.Find(1));
    EXPECT_EQ(island.map.GetObject({1, 1}, "object"), nullptr);

    island.Put("stone", 2, Island::At(2, 2));
    EXPECT_EQ(island.Find(2), view) << "taken from the pool";
    EXPECT_FALSE(outside) << "and not taken for its successor";
    EXPECT_EQ(view->fullName(), "stone");
    EXPECT_EQ(view->colorSequence(), 0u);
    EXPECT_TRUE(view->object().activeInTree());
}

TEST(WorldChanges, AnIdCanPassToAnotherKindOfThing)
{
    Island island;
    island.Put("stone", 1, Island::At(1, 1));
    // A basket needs another controller than a stone, so the old view can't be updated. It has to
    // give up both the id and the tile to the new one.
    island.Apply(Island::Record<GenericContainerUpdate>("basket", 1, Island::At(1, 1)));
    EXPECT_TRUE(island.Find<GenericContainerController>(1));
    EXPECT_EQ(island.map.GetObject({1, 1}, "object"), island.Find(1));
}

TEST(WorldChanges, WhatCannotBeShownLeavesNothingBehind)
{
    Island island;
    engine::LogCapture log;
    // Counted after the island is built, so that a half-made view of any of the three would raise
    // the number.
    int64_t before = island.runtime.liveObjects();
    island.Put("dragon", 1, Island::At(1, 1));
    island.Put("../../secret", 2, Island::At(1, 1));
    // The basket's template exists, but a plain record doesn't fit it, so this has to fail like
    // the unknown names.
    island.Put("basket", 3, Island::At(1, 1)); // as a plain thing
    EXPECT_EQ(island.runtime.liveObjects(), before);
    EXPECT_EQ(log.Count("Failed to load"), 3);
}

TEST(WorldChanges, PlacesForOneThing)
{
    Island island;
    // Both name 3 as their parent before there is a fire; its record then gives each of them its
    // place.
    island.Put("stone", 1, 3);
    island.Put("stick", 2, 3);
    auto fire = Island::Record<GenericHeatStationUpdate>("fire", 3, Island::At(1, 1));
    fire.heatSourceId = 2;
    fire.targetId = 1;
    island.Apply(fire);
    auto* station = island.Find<HeatStationController>(3);
    EXPECT_TRUE(station->full());
    // The stone is the target; the stick, as the source of heat, isn't counted as content here.
    EXPECT_EQ(station->FirstItem(false), island.Find<Data::IContainable>(1));

    auto tongs = Island::Record<GenericHolderUpdate>("tongs", 4, Island::At(2, 1));
    tongs.heldObject = 1;
    island.Apply(tongs); // takes the stone out of the fire
    auto* holder = island.Find<GenericHolderController>(4);
    EXPECT_EQ(holder->HeldItem(), island.Find(1));
    EXPECT_FALSE(holder->containable());
    // Only the place of the target is free again; the stick is still in the fire.
    EXPECT_FALSE(station->contentIsFull());
    tongs.heldObject = 0;
    island.Apply(tongs);
    EXPECT_EQ(holder->HeldItem(), island.Find(1)) << "until its own record moves it";

    fire.heatSourceId = fire.targetId = 0;
    island.Apply(fire);
    EXPECT_TRUE(station->empty());
    // The stick has no place since the fire let go of it, while the stone stays with the tongs and
    // goes only when they are removed.
    island.Commit();
    island.changes.Apply(ObjectRemoved{4});
    EXPECT_FALSE(island.Find(1)) << "goes with its holder";
}

TEST(WorldChanges, APlaceGetsItsName)
{
    Island island;
    auto record = Island::Record<TribeAccessorUpdate>("shrine", 1, Island::At(1, 1));
    island.Apply(record);
    auto* shrine = island.Find<TribeAccessorController>(1);
    EXPECT_TRUE(shrine->isNameable());
    record.geoName = "Home";
    // The name comes with a later record, so an update of an existing view has to take it over
    // too.
    island.Apply(record);
    EXPECT_EQ(shrine->displayName(), "Home");
}
