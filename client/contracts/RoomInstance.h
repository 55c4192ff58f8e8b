#pragma once

#include "client/contracts/TilePosition.h"

namespace Map
{

enum class RoomType
{
    None,
    Closet,
    Tiny,
    Small,
    Medium,
    Large,
    Huge
};

// The enclosed room in which the own character stands, as the server measured it.
struct RoomInstance
{
    static constexpr int shapeSize = 16; // tiles on each side of the shape square

    RoomType type = RoomType::None;
    TilePosition anchor{0, 0};      // the south-west tile of the shape square
    std::vector<uint8_t> shapeBits; // one bit a tile, row by row from the south, lowest bit first
    int circumference = 0;
    float avgBiomeHeat = 0;
    int totalWallInsulation = 0;
    int totalIndoorsHeating = 0;
    int totalFloorInsulation = 0;

    // Whether the tile with this distance from the anchor belongs to the room. Missing bits are clear.
    bool Contains(int dx, int dy) const
    {
        if (dx < 0 || dx >= shapeSize || dy < 0 || dy >= shapeSize)
            return false;
        size_t bit = size_t(dy * shapeSize + dx);
        return bit / 8 < shapeBits.size() && (shapeBits[bit / 8] >> bit % 8 & 1) != 0;
    }
};

} // namespace Map
