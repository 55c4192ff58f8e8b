#pragma once

#include "client/protocol/changes/TerrainUpdate.h"

namespace zell::servermsg
{
struct AreaOfSamples;
struct PassMap;
} // namespace zell::servermsg

namespace Protocol::Serialization
{

// Decodes the ground and where one can walk on it. Whether a block has the right number of samples, the map knows.
struct TerrainSerializer
{
    static Changes::TerrainUpdate Deserialize(const zell::servermsg::AreaOfSamples& dto);
    static Changes::PassMapUpdate Deserialize(const zell::servermsg::PassMap& dto);
};

} // namespace Protocol::Serialization
