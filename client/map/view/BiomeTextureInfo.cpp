/*
 * Loads the list of biome pictures on the first call to Get and looks pictures up by going from a
 * biome to its relatives.
 */
#include "client/map/view/BiomeTextureInfo.h"

#include "client/map/BiomeUtils.h"
#include "engine/content/Templates.h"
#include "schema/Messages.h"

using Map::BiomeId;
using Map::BiomeUtils;

void BiomeTextureInfo::TextureAndId::Describe(engine::Fields& fields) { fields(NAMED(biomeId, texture)); }

void BiomeTextureInfo::Describe(engine::Fields& fields) { fields(NAMED(biomes, tilesPerDim)); }

const BiomeTextureInfo& BiomeTextureInfo::Get()
{
    static const BiomeTextureInfo info = []
    {
        // A failed load leaves an empty list, so every lookup finds none and `tilesPerDim` stays
        // 4.
        auto read = engine::Asset<BiomeTextureInfo>::Load("Index/BiomeTextureInfo");
        return read ? *read : BiomeTextureInfo();
    }();
    return info;
}

const std::string* BiomeTextureInfo::PictureOf(BiomeId biome) const
{
    auto place = biomes.end();
    BiomeUtils::Nearest(biome,
        [&](BiomeId near)
        {
            // True ends the search at this relative.
            place = std::ranges::find(biomes, near, &TextureAndId::biomeId);
            return place != biomes.end();
        });
    return place == biomes.end() ? nullptr : &place->texture;
}
