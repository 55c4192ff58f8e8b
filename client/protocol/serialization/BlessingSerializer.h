#pragma once

#include "client/protocol/changes/BlessingUpdates.h"

namespace zell::blessing
{
struct BlessingDefinitions;
struct BlessableUpdate;
} // namespace zell::blessing

namespace Protocol::Serialization
{

// Decodes the blessings there are, and which ones the tribe or the player can choose or has.
struct BlessingSerializer
{
    static Changes::BlessingDefinitions Deserialize(const zell::blessing::BlessingDefinitions& dto);
    static Changes::BlessableUpdate Deserialize(const zell::blessing::BlessableUpdate& dto);
};

} // namespace Protocol::Serialization
