#pragma once

#include "client/contracts/BiomeId.h"

namespace Map
{

// How the biomes belong together: each has a parent, up to a root that is its own.
struct BiomeUtils
{
    enum class Ancestor
    {
        Parent,
        Root
    };
    static BiomeId getSuperBiome(BiomeId biome, Ancestor which); // unknown for a value that is no biome
    static bool testSameOrSubBiomeOf(BiomeId sub, BiomeId super);
};

} // namespace Map
