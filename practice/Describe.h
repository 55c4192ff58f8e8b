#pragma once

#include "practice/World.h"

namespace practice
{

// The server's news as messages.
schema::Bytes Describe(const World& world, const Thing& thing);
schema::Bytes DescribeStats(const Thing& person);                // what changes all the time
schema::Bytes DescribeGround(TilePosition block);                // its looks
schema::Bytes DescribePassage(World& world, TilePosition block); // where one can walk and swim
schema::Bytes ForgetGround(TilePosition block);

} // namespace practice
