#pragma once

#include "client/protocol/changes/InstanceUpdate.h"

namespace Protocol::Changes
{

// What the updates of characters and animals say of their walk.
struct TravellerUpdate : InstanceUpdate
{
    uint16_t pathClientId = 0;      // the move of the own character, or of its mount, that this answers
    uint32_t pathServerStamp = 0;   // a path with a known stamp is a repeat
    std::vector<TilePosition> path; // none while it stands
    bool pathInterrupted = false;   // the server cut the walk short
    int8_t faceDirOverride = 0;     // other than 0: the server fixes where it looks
};

} // namespace Protocol::Changes
