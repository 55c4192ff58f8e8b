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
        void Describe(engine::Fields& fields);
    };
    std::vector<TextureAndId> biomes;
    int tilesPerDim = 4; // how many tiles a picture spans
    void Describe(engine::Fields& fields);

    static const BiomeTextureInfo& Get(); // "Index/BiomeTextureInfo", read once

    // The picture of a biome or of its nearest ancestor in the list, or none.
    const std::string* PictureOf(Map::BiomeId biome) const;
};
