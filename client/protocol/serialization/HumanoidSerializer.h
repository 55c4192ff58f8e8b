#pragma once

#include "client/protocol/changes/HumanoidUpdate.h"

namespace zell::servermsg
{
struct Humanoid;
struct HumanoidSimpleStats;
} // namespace zell::servermsg

namespace Protocol::Serialization
{

// Decodes the updates of characters. Values come out as the server sends them, without a conversion of units.
struct HumanoidSerializer
{
    static Changes::HumanoidUpdate Deserialize(const zell::servermsg::Humanoid& dto);
    static Changes::HumanoidSimpleStats Deserialize(const zell::servermsg::HumanoidSimpleStats& dto);
    static Changes::HumanoidStatus DeserializeStatus(const zell::servermsg::Humanoid& dto);
};

} // namespace Protocol::Serialization
