/*
 * Condenses the five samples of a tile into a short list of distinct biomes and a flag for even
 * depth, which the questions about the tile then read. Questions about kinds of biome go through
 * the root of the biome's family, so sub-biomes count as their ancestor.
 */
#include "client/map/TileQuery.h"

#include "client/core/text/CultureManager.h"
#include "client/map/BiomeUtils.h"
#include "client/map/Nearly.h"
#include "schema/Messages.h"

namespace Map
{

void TileQuery::Init(const IMapSource& map, TilePosition tile)
{
    ownSamples = map.GetSamples(tile);
    uniformDepth = true;
    // Has looks only at the counted entries, so resetting the count is enough to forget the tile
    // before. Five samples can never overfill the five entries.
    distinctCount = 0;
    for (const TerrainSample& sample : ownSamples)
    {
        // Each depth is compared with the centre's, not with its neighbour's.
        uniformDepth &= IsNearly(sample.oceanDepth.w, ownSamples[0].oceanDepth.w);
        if (!Has(sample.biomeId))
            distinct[distinctCount++] = sample.biomeId;
    }
}

bool TileQuery::hasUnknown() const { return Has(BiomeId::unknown); }
bool TileQuery::hasEmpty() const { return Has(BiomeId::empty); }
bool TileQuery::hasAnyRiver() const { return Has(BiomeId::river); }

static BiomeId Root(BiomeId biome) { return BiomeUtils::getSuperBiome(biome, BiomeUtils::Ancestor::Root); }

std::string TileQuery::GetLocalizedBiomeName(BiomeId biome)
{
    switch (Root(biome))
    {
        case BiomeId::savanna: return CultureManager::Tr::ui("Savanna");
        case BiomeId::jungle: return CultureManager::Tr::ui("Jungle");
        case BiomeId::ocean: return CultureManager::Tr::ui("Ocean");
        case BiomeId::lake: return CultureManager::Tr::ui("Lake");
        case BiomeId::river: return CultureManager::Tr::ui("River");
        default: return "";
    }
}

bool TileQuery::IsOceanBiome(BiomeId biome) { return Root(biome) == BiomeId::ocean; }

bool TileQuery::IsAnyFreshWaterBiome(BiomeId biome)
{
    return Root(biome) == BiomeId::river || Root(biome) == BiomeId::lake;
}

bool TileQuery::IsWetShore(BiomeId biome)
{
    // The two exceptions are matched exactly; a sub-biome of either would still count as wet.
    return BiomeUtils::testSameOrSubBiomeOf(biome, BiomeId::ocean_shore) && biome != BiomeId::ocean_shore_bare &&
           biome != BiomeId::ocean_shore_dry;
}

} // namespace Map
