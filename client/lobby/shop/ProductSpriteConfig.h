/*
 * Maps product ids to icons: the list is filled through Describe from "icon" entries, and
 * FindByMetaId searches it from the front.
 */
#pragma once

#include "engine/draw/Sprite.h"
#include "engine/scene/Fields.h"

// The pictures of products, by what the head server calls them: content/ProductSprites.xml.
struct ProductSpriteConfig
{
    struct MetaIdAndSprite
    {
        std::string metaId;
        engine::Sprite icon;
        void Describe(engine::Fields& fields) { fields(NAMED(metaId, icon)); }
    };
    std::vector<MetaIdAndSprite> iconMappings;
    void Describe(engine::Fields& fields) { fields("icon", iconMappings); }

    // Null when no entry matches; with duplicates the first one wins. The pointer leads into
    // iconMappings, so it must not be kept once that vector changes.
    const engine::Sprite* FindByMetaId(std::string_view metaId) const
    {
        auto found = std::ranges::find(iconMappings, metaId, &MetaIdAndSprite::metaId);
        return found == iconMappings.end() ? nullptr : &found->icon;
    }
};
