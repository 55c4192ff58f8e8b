#pragma once

#include "client/protocol/changes/TribeUpdates.h"

namespace zell::servermsg
{
struct Village;
struct PortalList;
} // namespace zell::servermsg

namespace Protocol::Serialization
{

// Decodes the tribe. The blessings that the message may carry are news of their own: see BlessingSerializer.
struct VillageSerializer
{
    static Changes::TribeUpdate Deserialize(const zell::servermsg::Village& dto);
};

struct PortalListSerializer
{
    static Changes::PortalListUpdate Deserialize(const zell::servermsg::PortalList& dto);
};

} // namespace Protocol::Serialization
