#pragma once

#include "client/interaction/actions/PlayerAction.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Fields.h"

// The pictures that stand for kinds of deeds: content/ActionIcons.xml.
struct ActionIcons
{
    struct Icon
    {
        Game::PlayerAction action{};
        engine::Sprite sprite;
        void Describe(engine::Fields& fields) { fields(NAMED(action, sprite)); }
    };
    std::vector<Icon> icons;
    engine::Sprite several; // of a choice between several

    void Describe(engine::Fields& fields)
    {
        fields("icon", icons);
        fields(NAMED(several));
    }
    engine::Sprite Of(Game::PlayerAction action) const // none for a kind without one
    {
        auto found = std::ranges::find(icons, action, &Icon::action);
        return found == icons.end() ? engine::Sprite() : found->sprite;
    }
};
