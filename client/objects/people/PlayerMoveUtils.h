#pragma once

#include "client/contracts/TilePosition.h"

struct PlayerMoveUtils
{
    // Cuts the longest loop out of a path. When only one tile is left of it, another one is put before it, towards
    // the position, so that there still is a way to walk.
    static void RemoveDoubleBacks(std::vector<TilePosition>& path, engine::Vector2 position);
};
