#pragma once

#include "client/contracts/TilePosition.h"

namespace engine
{
struct Picture;
}

// Draws the ground that recorded messages of the server tell of, from above. With two tiles, also the way that a
// walker would take from the first to the second. Throws std::runtime_error when the messages hold no ground.
engine::Picture DrawReceivedMap(std::span<const std::string> files, std::span<const TilePosition> fromAndTo = {});
