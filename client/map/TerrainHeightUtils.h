#pragma once

#include "client/contracts/TilePosition.h"

class WorldMap;

namespace Map
{

// The height of the ground, for what rests on it: carts, and objects in shallow water.
struct TerrainHeightUtils
{
    // The height at a world point: 0 on dry land and on floors, less under water. None where the ground is not known.
    static std::optional<float> HeightAt(engine::Vector3 position, const WorldMap& map);

    // Moves the point to the ground and says what came of it.
    enum class Attached
    {
        Unknown,
        Unchanged,
        Moved
    };
    static Attached tryAttachToTerrainBottom(engine::Vector3& wdPos, const WorldMap& worldMap);
};

} // namespace Map
