#pragma once

#include "practice/World.h"

namespace practice
{

// The room around a tile: enclosed by walls and doors, open or not. None outdoors.
std::unique_ptr<zell::RoomInstanceT> FindRoom(World& world, TilePosition tile);

} // namespace practice
