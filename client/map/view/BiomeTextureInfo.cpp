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
    static const auto info = engine::Asset<BiomeTextureInfo>::Load("Index/BiomeTextureInfo");
    static const BiomeTextureInfo none;
    return info ? *info : none;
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
    return place == biomes.end() ? -1 : int(place - biomes.begin());
}
