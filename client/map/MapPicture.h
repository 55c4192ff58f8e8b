#pragma once

#include "client/contracts/TilePosition.h"
#include "engine/draw/Picture.h"

class WorldMap;

namespace Map
{

// Draws a part of the map from above, north up: the ground in the colours of its biomes, closed edges as dark lines,
// tiles that cannot be entered hatched, objects as dots and a path as a red line. Both corners are included.
engine::Picture DrawMap(const WorldMap& map, TilePosition southWest, TilePosition northEast,
    std::span<const TilePosition> path = {}, int pixelsPerTile = 16);

} // namespace Map
