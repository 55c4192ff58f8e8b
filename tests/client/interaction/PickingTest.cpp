/*
 * Points at places of a small scene and checks which object or tile the selection finds, and when
 * a selection ends. PointAt turns a place in the world into a pointer position, and Pick returns
 * the id found there, or 0. Things that were added need Settle before they are looked for.
 */
#include "client/interaction/selection/SelectionContext.h"
#include "client/interaction/selection/SelectionController.h"
#include "client/interaction/selection/TileSelectionProxy.h"
#include "tests/client/objects/Scenery.h"

using namespace Protocol::Changes;

// A meadow on which things are looked for by pixels, as in the game.
struct Picking : Scenery
{
    SelectionController* device = nullptr;
    SelectionContext selection;

    Picking()
    {
        engine::ComponentType::Register<TileSelectionProxy>();
        Announce({0, 0});
        auto& picking = engine::NewObject("picking", &viewer->object());
        picking.Add<engine::Camera>();
        // Switched off while the controller is added, so that it has its tileProxy before it
        // becomes active.
        picking.active(false);
        auto& added = picking.Add<SelectionController>();
        added.tileProxy = templates.Get("TileSelectionProxy");
        picking.active(true);
        device = &added;
        selection.device(device);
        selection.enableSelectionHistory(false);
        Settle();
    }
    void Settle()
    {
        runtime->Frame(0.1);
        runtime->Frame(0.1);
    }
    // A little above the ground of the tile.
    void PointAt(engine::Vector2 tile, float up = 0)
    {
        selection.pointerPosition(viewer->camera()->WorldToScreen({tile.x, up, tile.y}));
    }
    uint64_t Pick() const
    {
        SelectionTarget found = selection.getObjectAtMousePosition();
        // A bare tile has no object and also counts as 0.
        return found && found->obj() ? found->obj()->instanceId() : 0;
    }
};

TEST_F(Picking, TheSouthernmostThingWinsAndTheGroundOnlyWhereNothingElseIs)
{
    uint64_t tree = Put("tree_oak", {0, 1}), stone = Put("stone", {0, 0});
    Settle();
    // At a height of 1.5 the pointer is on the tree, well above the stone that stands one tile
    // further south.
    PointAt({0, 1}, 1.5f);
    EXPECT_EQ(Pick(), tree);
    PointAt({0, 0}, 0.1f);
    EXPECT_EQ(Pick(), stone);

    // Rounded to the nearest whole numbers, this is the tile (3, -2).
    PointAt({3.2f, -1.8f});
    SelectionTarget ground = selection.SelectNext(true);
    ASSERT_TRUE(ground && ground->tile());
    EXPECT_EQ(ground->gridPosition(), TilePosition(3, -2));
    EXPECT_TRUE(ground->selected());
    EXPECT_TRUE(selection.SelectNext(true) == ground) << "the tile, not the Tile";
    EXPECT_TRUE(ground->selected());
}

TEST_F(Picking, WhatSomebodyHoldsOrABasketContainsIsNeverFound)
{
    // The axe is made before the person, whose record must name its id.
    auto axe = Record<>("axe_stone", 0);
    changes->Apply(axe, context);
    HumanoidController& person = Birth({0, 0}, [&](auto& update) { update.primaryHeld = axe.instanceId; });
    auto basket = Record<GenericContainerUpdate>("basket", IdentifierUtils::Encode({2, 0}));
    auto apple = Record<>("apple", basket.instanceId);
    changes->Apply(apple, context);
    // The link goes both ways: the apple has the basket as its parent, and the basket lists the
    // apple.
    basket.containedIds = {apple.instanceId};
    changes->Apply(basket, context);
    Settle();

    std::set<uint64_t> found;
    // Sweeps over both tiles and up to 1.6 high in steps of 0.1. The set must hold the ground, the
    // person and the basket, but neither the axe nor the apple.
    for (float y = 0; y < 1.6f; y += 0.1f)
        for (float x = -1; x < 3; x += 0.1f)
        {
            PointAt({x, 0}, y);
            found.insert(Pick());
        }
    EXPECT_EQ(found, (std::set<uint64_t>{0, person.instanceId(), basket.instanceId}));
}

TEST_F(Picking, TheSelectionEndsWhenItsThingGoesOrTheCharacterLeaves)
{
    HumanoidController& self = Birth({4, 0});
    selection.playerObject(&self);
    uint64_t stone = Put("stone", {0, 0});
    Settle();
    int cleared = 0;
    engine::Connection connection = selection.selectionCleared.Add([&] { cleared++; });

    PointAt({0, 0}, 0.1f);
    EXPECT_EQ(selection.SelectNext(true)->obj()->instanceId(), stone);
    self.SetPosition({3.5f, 0, 0});
    EXPECT_EQ(cleared, 0);
    // 0.5 away from where it stood keeps the selection, and 0.7 ends it. The character has even
    // come nearer to the stone, so its own move counts and not the distance.
    self.SetPosition({3.3f, 0, 0});
    EXPECT_EQ(cleared, 1);
    EXPECT_FALSE(device->selected());

    SelectionTarget kept = selection.SelectNext(true);
    ObjectManager::Current().RecycleObject(stone);
    EXPECT_EQ(cleared, 2);
    EXPECT_FALSE(kept);
    // A new stone in the same place must not bring the old target back to life.
    Put("stone", {0, 0}); // the same view again
    EXPECT_FALSE(kept);
}
