#pragma once

#include "client/contracts/ENeighbourGrid.h"
#include "client/map/Grid.h"

namespace Map
{

// Where one can walk and swim and which tile edges can be crossed, in blocks as the server sends them. Nothing of
// a tile that is not known can be passed.
class PassGrid
{
public:
    static constexpr int kBlockSize = 8;

    // The neighbours of a tile, clockwise from the north.
    static constexpr std::array<TilePosition, 8> Directions{TilePosition(0, 1), TilePosition(1, 1), TilePosition(1, 0),
        TilePosition(1, -1), TilePosition(0, -1), TilePosition(-1, -1), TilePosition(-1, 0), TilePosition(-1, 1)};

    // Replaces the block around the tile. One bit a tile, row by row from the south, lowest bit first; missing
    // bits count as clear.
    void UpdateBlock(TilePosition position, std::span<const uint8_t> land, std::span<const uint8_t> left,
        std::span<const uint8_t> down, std::span<const uint8_t> water);
    template <typename Test>
    void PurgeStaleData(Test&& isAwared)
    {
        blocks.RemoveOldChunks([&](const Bits& block) { return !isAwared(block.origin); });
    }
    int blockCount() const { return blocks.ChunkCount(); }

    bool IsLandPassable(TilePosition tile) const { return Test(tile, &Bits::land); }
    bool IsWaterPassable(TilePosition tile) const { return Test(tile, &Bits::water); }
    bool IsLeftSidePassable(TilePosition tile) const { return Test(tile, &Bits::left); } // the west edge
    bool IsDownSidePassable(TilePosition tile) const { return Test(tile, &Bits::down); } // the south edge

    // Steps between neighbouring tiles.
    bool IsLandPassable(TilePosition from, TilePosition to) const
    {
        return IsLandPassable(to) && IsPassableThroughEdges(from, to);
    }
    bool IsLowAirPassable(TilePosition from, TilePosition to) const { return IsPassableThroughEdges(from, to); }
    bool IsPassableThroughEdges(TilePosition from, TilePosition to) const;

    static ENeighbourGrid Direction(TilePosition from, TilePosition to);
    static float Distance(TilePosition from, TilePosition to) // a diagonal step counts the square root of two
    {
        int dx = std::abs(to.x - from.x), dy = std::abs(to.y - from.y);
        return float(dx + dy) + float(std::min(dx, dy)) * -0.58578646f;
    }

private:
    struct Bits
    {
        Bits(TilePosition origin, int) : origin(origin) {}

        TilePosition origin;
        uint64_t land = 0, left = 0, down = 0, water = 0;
    };

    bool Test(TilePosition tile, uint64_t Bits::*set) const
    {
        const Bits* block = blocks.Find(tile);
        return block && (block->*set >> ((tile.x & 7) + 8 * (tile.y & 7)) & 1) != 0;
    }

    Grid<Bits> blocks{kBlockSize};
};

} // namespace Map
