#pragma once

#include "client/core/player/PlayerProfileUpdate.h"

namespace Game
{

// What the player's account has, as the server last said.
struct PlayerProfile
{
    int lives = 0;
    std::vector<Protocol::Changes::PlayerProfileUpdate::Skill> skills;
    int soulPoints = 0;
    Data::GeneralCurrency medals;

    void Update(const Protocol::Changes::PlayerProfileUpdate& update)
    {
        lives = update.lives;
        skills = update.skills;
        soulPoints = update.soulPoints;
        medals = update.medals;
    }
};

} // namespace Game
