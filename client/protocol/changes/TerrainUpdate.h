#pragma once

#include "client/contracts/TerrainSample.h"
#include "client/contracts/TilePosition.h"

namespace Protocol::Changes
{

// The ground of one square block: two samples a tile row by row, or a palette with an index for each of these. The
// size (0, 0) withdraws the block.
struct TerrainUpdate
{
    TilePosition position{0, 0}; // the tile in the south-west corner
    glm::ivec2 size{0, 0};
    std::vector<Map::TerrainSample> samples;
    std::vector<uint8_t> sparseIndices; // none: the samples are no palette
};

// Where one can walk and swim in a block of 8 x 8 tiles, one bit a tile. Missing bits are clear.
struct PassMapUpdate
{
    TilePosition position{0, 0};
    std::vector<uint8_t> landBits;
    std::vector<uint8_t> leftBits; // the edge to the western neighbour can be crossed
    std::vector<uint8_t> downBits; // the edge to the southern neighbour can be crossed
    std::vector<uint8_t> waterBits;
};

} // namespace Protocol::Changes
