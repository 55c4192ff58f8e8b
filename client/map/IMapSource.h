#pragma once

#include "client/contracts/TerrainSample.h"
#include "client/contracts/TilePosition.h"

namespace Map
{

// Answers what the ground is. Where nothing is known the biome is `unknown`.
struct IMapSource
{
    // The centre, then the corners clockwise from the north-west.
    using TileSamples = std::array<TerrainSample, 5>;

    virtual ~IMapSource() = default;
    virtual TileSamples GetSamples(TilePosition tile) const = 0;
    virtual TerrainSample GetCenterSample(TilePosition tile) const = 0;
    virtual BiomeId GetBiomeAt(engine::Vector3 position) const = 0; // of the sample nearest to the world point
};

} // namespace Map
