#pragma once

#include "client/contracts/BiomeId.h"
#include "engine/scene/Fields.h"

// Which picture covers the ground of which biome.
struct BiomeTextureInfo
{
    struct TextureAndId
    {
        Map::BiomeId biomeId{};
        std::string texture; // "ground/grass"; all are of one size
        int layer = 0;       // of this picture, which several biomes may share
        void Describe(engine::Fields& fields);
    };
    std::vector<TextureAndId> biomes;
    int tilesPerDim = 4; // how many tiles a picture spans
    void Describe(engine::Fields& fields);

    static const BiomeTextureInfo& Get(); // "Index/BiomeTextureInfo", read once

    std::vector<std::string> pictures; // each once, by layers

    // The layer for a biome or its nearest ancestor in the list, or -1.
    int LayerOf(Map::BiomeId biome) const;
};
