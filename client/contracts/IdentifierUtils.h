#pragma once

#include "client/contracts/TilePosition.h"

// Instance ids that name a map tile: the top bit is set, then come 31 bits of x and 32 bits of y. Any other id
// names an object, 0 nothing.
struct IdentifierUtils
{
    static constexpr uint64_t kCoordinateBit = uint64_t(1) << 63;

    static constexpr uint64_t Encode(TilePosition tile)
    {
        return kCoordinateBit | uint64_t(uint32_t(tile.x)) << 32 | uint32_t(tile.y);
    }

    // The tile, or none for an id that names no tile.
    static constexpr std::optional<TilePosition> Decode(uint64_t id)
    {
        if (!(id & kCoordinateBit))
            return std::nullopt;
        return TilePosition(int32_t(uint32_t(id >> 32) << 1) >> 1, int32_t(uint32_t(id)));
    }
};
