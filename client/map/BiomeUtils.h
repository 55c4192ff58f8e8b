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

    // The first among the biome itself, its parent and so on that the test accepts.
    template <typename Test>
    static std::optional<BiomeId> Nearest(BiomeId biome, Test test)
    {
        while (!test(biome))
        {
            BiomeId parent = getSuperBiome(biome, Ancestor::Parent);
            if (parent == biome)
                return std::nullopt;
            biome = parent;
        }
        return biome;
    }
};

} // namespace Map
