#pragma once

#include "client/contracts/TilePosition.h"

namespace Game
{

// A portal of the tribe's world, where players can travel to.
struct PortalInfo
{
    uint64_t id = 0;
    TilePosition pos{0, 0};
    std::string state; // the name of the portal's state
    std::string name;
};

} // namespace Game

namespace Protocol::Changes
{

struct TribeUpdate
{
    uint64_t Id = 0;
    std::string Name;
    std::chrono::system_clock::time_point TimeUntil; // the tribe's world runs until then
    bool IsOwnerless = false;
    bool IsChatMuted = false;
    uint64_t SpawnMarkerId = 0;
};

struct PortalListUpdate
{
    std::vector<Game::PortalInfo> portals;
};

} // namespace Protocol::Changes
