#pragma once

#include "client/contracts/RoomInstance.h"

namespace Game::Services
{

// How warm and how sheltered the own character stands.
struct PlayerEnvironment
{
    std::optional<Map::RoomInstance> room; // none outdoors
    int envHeat = 0;
    int bodyExposureDpm = 0; // damage a minute
    int feetExposureDpm = 0;
    int mortalExposureProtection = 0;
    int mortalHeatResistance = 0;
    int teleportSPCost = 0;
};

} // namespace Game::Services
