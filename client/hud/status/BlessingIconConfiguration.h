#pragma once

#include "client/protocol/changes/BlessingUpdates.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Fields.h"

// The pictures of blessings, by what they do and where they come from: content/BlessingIcons.xml.
struct BlessingIconConfiguration
{
    enum class Type
    {
        Blessing, // of the tribe
        Trait,    // of the player
        Food,
    };
    struct EffectToIconMapping
    {
        Type type{};
        Game::Blessing::BlessingEffect effect{};
        engine::Sprite icon;
        void Describe(engine::Fields& fields) { fields(NAMED(type, effect, icon)); }
    };
    std::vector<EffectToIconMapping> mappings;

    void Describe(engine::Fields& fields) { fields("mapping", mappings); }

    // Its place in the list, or none.
    std::optional<size_t> FindMatching(const Game::Blessing::BlessingDef& def) const
    {
        const Type type = def.isFromFood()                                  ? Type::Food
                          : def.type == Game::Blessing::BlessingType::Tribe ? Type::Blessing
                                                                            : Type::Trait;
        auto found = std::ranges::find_if(
            mappings, [&](const auto& mapping) { return mapping.effect == def.effect && mapping.type == type; });
        return found == mappings.end() ? std::nullopt : std::optional(size_t(found - mappings.begin()));
    }
};
