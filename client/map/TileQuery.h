#pragma once

#include "client/map/IMapSource.h"

namespace Map
{

// What the ground of one tile is, from its five samples: the centre, then the corners clockwise from the north-west.
// One query can look at one tile after the other.
class TileQuery
{
public:
    TileQuery() = default;
    TileQuery(const IMapSource& map, TilePosition tile) { Init(map, tile); }
    void Init(const IMapSource& map, TilePosition tile);

    const IMapSource::TileSamples& samples() const { return ownSamples; }
    BiomeId biomeAtCenter() const { return ownSamples[0].biomeId; }
    std::span<const BiomeId> biomes() const { return {distinct.data(), distinctCount}; } // each once, centre first
    bool isUniformBiome() const { return distinctCount == 1; }
    bool isUniformDepth() const { return uniformDepth; }

    bool hasUnknown() const;
    bool hasEmpty() const;
    bool hasAnyRiver() const;
    bool hasAnyWater() const { return HasAny(IsAnyWaterBiome); }
    bool hasAnyFreshWater() const { return HasAny(IsAnyFreshWaterBiome); }
    bool hasAnyLand() const { return HasAny(IsAnyLandBiome); }
    bool hasAnyWetShore() const { return HasAny(IsWetShore); }
    bool isWaterBlockWalking() const { return hasAnyFreshWater() || IsOceanBiome(biomeAtCenter()); }

    static BiomeId BiomeAtCenter(TilePosition tile, const IMapSource& map) { return map.GetCenterSample(tile).biomeId; }
    static std::string GetLocalizedBiomeName(BiomeId biome); // empty for one without a name that players know
    static bool IsOceanBiome(BiomeId biome);
    static bool IsAnyFreshWaterBiome(BiomeId biome);
    static bool IsAnyWaterBiome(BiomeId biome) { return IsOceanBiome(biome) || IsAnyFreshWaterBiome(biome); }
    static bool IsAnyLandBiome(BiomeId biome) { return !IsAnyWaterBiome(biome); }

private:
    static bool IsWetShore(BiomeId biome);
    bool HasAny(bool (*test)(BiomeId)) const { return std::ranges::any_of(biomes(), test); }
    bool Has(BiomeId biome) const { return std::ranges::find(biomes(), biome) != biomes().end(); }

    IMapSource::TileSamples ownSamples;
    bool uniformDepth = true;
    std::array<BiomeId, 5> distinct{};
    size_t distinctCount = 1;
};

} // namespace Map
