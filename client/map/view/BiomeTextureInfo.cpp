#include "client/map/view/BiomeTextureInfo.h"

#include "client/map/BiomeUtils.h"
#include "engine/content/Templates.h"
#include "schema/Messages.h"

using Map::BiomeId;
using Map::BiomeUtils;

void BiomeTextureInfo::TextureAndId::Describe(engine::Fields& fields)
{
    fields("biomeId", biomeId);
    fields("texture", texture);
}

void BiomeTextureInfo::Describe(engine::Fields& fields)
{
    fields("biomes", biomes);
    fields("tilesPerDim", tilesPerDim);
}

const BiomeTextureInfo& BiomeTextureInfo::Get()
{
    static const BiomeTextureInfo info = []
    {
        auto read = engine::Asset<BiomeTextureInfo>::Load("Index/BiomeTextureInfo");
        BiomeTextureInfo info = read ? *read : BiomeTextureInfo();
        for (TextureAndId& biome : info.biomes)
        {
            auto known = std::ranges::find(info.pictures, biome.texture);
            biome.layer = int(known - info.pictures.begin());
            if (known == info.pictures.end())
                info.pictures.push_back(biome.texture);
        }
        return info;
    }();
    return info;
}

int BiomeTextureInfo::LayerOf(BiomeId biome) const
{
    auto place = biomes.end();
    BiomeUtils::Nearest(biome,
        [&](BiomeId near)
        {
            place = std::ranges::find(biomes, near, &TextureAndId::biomeId);
            return place != biomes.end();
        });
    return place == biomes.end() ? -1 : place->layer;
}
