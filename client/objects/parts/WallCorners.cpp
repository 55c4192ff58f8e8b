/*
 * Switches two pieces of a wall on or off by looking for crossing walls on the map, first at the
 * start, then whenever a tile close by or the wall's own position changes.
 */
#include "client/objects/parts/WallCorners.h"

#include "client/map/WorldMap.h"
#include "client/objects/InstancedObject.h"

void WallCorners::Describe(engine::Fields& fields) { fields(NAMED(south, north)); }

void WallCorners::Initialize(InstancedObject& root)
{
    view = &root;
    if (root.worldMap())
        Listen(root.worldMap()->mapTileChangeEvent, &WallCorners::OnTileChanged);
    Listen(root.onPositionChanged, [this](IObject&, engine::Vector3) { Update(); });
    Update();
}

void WallCorners::OnTileChanged(ISelectableObject*, TilePosition tile)
{
    TilePosition away = glm::abs(tile - view->gridPosition());
    if (away.x <= 1 && away.y <= 1)
        Update();
}

void WallCorners::Update()
{
    WorldMap* map = view->worldMap();
    TilePosition tile = view->gridPosition();
    // A wall across stands on the southern edge of its tile.
    auto isMet = [&](int row) {
        // For tile (5, 3), south looks at (5, 3) and (4, 3), north at (5, 4) and (4, 4).
        return map && (map->GetObject({tile.x, row}, "wall_h") || map->GetObject({tile.x - 1, row}, "wall_h"));
    };
    if (south)
        south->active(isMet(tile.y));
    if (north)
        north->active(isMet(tile.y + 1));
}
