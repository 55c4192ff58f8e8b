#pragma once

#include "engine/base/Standard.h"

namespace schema
{

// Packs a walk from tile to neighbouring tile into three bits a step: eight directions, the lowest bit first.
struct BitPacker
{
    // Looks at signs only, so a longer step counts as the neighbouring one. A step of (0, 0) reads as left.
    static uint8_t DirectionToBits(glm::ivec2 step);
    static glm::ivec2 BitsToDirection(uint8_t bits); // 0 to 7

    // The steps between the tiles, one fewer than there are tiles.
    static std::vector<uint8_t> PackPathDeltas(std::span<const glm::ivec2> path);

    // The tiles from the start on; none when there are no tiles or the bytes hold fewer steps than these need.
    static std::optional<std::vector<glm::ivec2>> UnpackPathDeltas(
        glm::ivec2 start, size_t tiles, std::span<const uint8_t> deltas);
};

} // namespace schema
