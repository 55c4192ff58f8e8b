#pragma once

#include "client/contracts/BiomeId.h"
#include "engine/base/Math.h"

namespace Map
{

// The ground at one point: every tile has a sample at its centre and one at its north-eastern corner.
struct TerrainSample
{
    BiomeId biomeId{};                      // unknown
    engine::Vector4 oceanDepth{0, 1, 0, 0}; // the normal of the bottom, and in w how deep it lies
    engine::Vector4 flowVector{0, 0, 0, 0}; // of the water

    bool operator==(const TerrainSample&) const = default;
};

} // namespace Map
