#pragma once

#include "client/contracts/TilePosition.h"

namespace Protocol::Changes
{

// What every update of a world object begins with. An update carries the object's whole state, so what it doesn't
// mention is zero or none now.
struct InstanceUpdate
{
    std::string typeName;  // the object's name, which its view goes by
    std::string stateName; // the short name of its state
    uint64_t instanceId = 0;
    uint64_t parentId = 0; // a tile, the object that holds this one, or 0: nowhere

    InstanceUpdate() = default;
    InstanceUpdate(std::string_view fullName, uint64_t instanceId, uint64_t parentId);
};

} // namespace Protocol::Changes
