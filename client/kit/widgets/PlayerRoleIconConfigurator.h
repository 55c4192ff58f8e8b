/*
 * Maps a role to one of four sprites that are read from the asset's fields.
 */
#pragma once

#include "client/contracts/EPlayerRole.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Fields.h"

// The pictures of what one is to a tribe: engine::Asset<PlayerRoleIconConfigurator>, "role_icons".
struct PlayerRoleIconConfigurator
{
    engine::Sprite ownerIcon, adminIcon, memberIcon, guestIcon;

    engine::Sprite GetIcon(EPlayerRole role) const
    {
        // The role serves as the index, so this order has to follow the values of EPlayerRole.
        const std::array icons{ownerIcon, adminIcon, memberIcon, guestIcon};
        // A role past the fourth gives an empty sprite; so does a negative one, which becomes huge
        // as size_t.
        return size_t(role) < icons.size() ? icons[size_t(role)] : engine::Sprite();
    }
    void Describe(engine::Fields& fields) { fields(NAMED(ownerIcon, adminIcon, memberIcon, guestIcon)); }
};
