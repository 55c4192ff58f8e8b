#pragma once

#include "engine/base/Math.h"

// A tile of the world: x grows to the east, y to the north. The tile is centred on the whole-numbered world
// point (x, 0, y) and reaches half a unit to each side.
using TilePosition = glm::ivec2;

// No tile lies further from the middle of the world than this, along either axis: the stores of the map number their
// blocks with 16 bits.
constexpr int farthestTile = 1 << 18;
inline bool IsInWorld(TilePosition tile)
{
    return tile.x >= -farthestTile && tile.x < farthestTile && tile.y >= -farthestTile && tile.y < farthestTile;
}

struct TilePositionHash
{
    size_t operator()(TilePosition tile) const
    {
        uint64_t both = uint64_t(uint32_t(tile.x)) << 32 | uint32_t(tile.y);
        return size_t((both * 0x9E3779B97F4A7C15) >> 24);
    }
};

// The whole number nearest to a world coordinate, halves to even. Values that no tile has are cut to the range.
inline int ToTileCoordinate(float world)
{
    constexpr float largest = 1 << 30;
    return std::isnan(world) ? 0 : int(std::nearbyint(std::clamp(world, -largest, largest)));
}

inline TilePosition ToTile(engine::Vector2 ground) { return {ToTileCoordinate(ground.x), ToTileCoordinate(ground.y)}; }
inline TilePosition ToTile(engine::Vector3 world) { return {ToTileCoordinate(world.x), ToTileCoordinate(world.z)}; }
