/*
 * Answers questions about the ancestry of biomes from a table of parents, which is built once on
 * first use and then just read.
 */
#include "client/map/BiomeUtils.h"

#include "client/core/actions/BiomeHierarchyInfo.h"
#include "schema/Messages.h"

namespace Map
{

// A table, as the ground asks for every sample in view.
static const auto& Parents()
{
    static const auto parents = []
    {
        // One more than MAX, so that MAX itself is a valid index.
        std::array<BiomeId, size_t(BiomeId::MAX) + 1> parents{};
        for (BiomeId biome : zell::data::EnumValuesBiomeId())
            parents[size_t(biome)] = Game::BiomeHierarchyInfo::getParentOrSelf(biome);
        return parents;
    }();
    return parents;
}

BiomeId BiomeUtils::getSuperBiome(BiomeId biome, Ancestor which)
{
    const auto& parents = Parents();
    if (size_t(biome) >= parents.size())
        return BiomeId::unknown;
    BiomeId parent = parents[size_t(biome)];
    // Climbs until a biome is its own parent. The loop ends only if each chain has such a root.
    while (which == Ancestor::Root && parents[size_t(parent)] != parent)
        parent = parents[size_t(parent)];
    return parent;
}

bool BiomeUtils::testSameOrSubBiomeOf(BiomeId sub, BiomeId super)
{
    return Nearest(sub, [&](BiomeId biome) { return biome == super; }).has_value();
}

} // namespace Map
