/*
 * Translates between a list of tiles and a start with packed steps. Both directions share one
 * numbering of the steps and one bit order, so a change on one side needs the same on the other.
 */
#include "schema/BitPacker.h"

#include <cassert>

namespace schema
{

constexpr size_t bitsPerStep = 3;

// Rounds up to whole bytes: three steps are 9 bits and take 2 bytes.
static size_t BytesFor(size_t steps) { return (steps * bitsPerStep + 7) / 8; }

uint8_t BitPacker::DirectionToBits(glm::ivec2 step)
{
    // Diagonals are 4 to 7: (1, -1) gives 4 + 2 + 0 = 6.
    if (step.x != 0 && step.y != 0)
        return uint8_t(4 + (step.x > 0 ? 2 : 0) + (step.y > 0 ? 1 : 0));
    if (step.x > 0)
        return 3;
    if (step.y != 0)
        return step.y < 0 ? 1 : 2;
    return 0;
}

glm::ivec2 BitPacker::BitsToDirection(uint8_t bits)
{
    // The order is that of the codes above: entry 6 is (1, -1).
    static constexpr glm::ivec2 steps[] = {{-1, 0}, {0, -1}, {0, 1}, {1, 0}, {-1, -1}, {-1, 1}, {1, -1}, {1, 1}};
    assert(bits < std::size(steps));
    return steps[bits];
}

std::vector<uint8_t> BitPacker::PackPathDeltas(std::span<const glm::ivec2> path)
{
    std::vector<uint8_t> bytes(path.empty() ? 0 : BytesFor(path.size() - 1));
    for (size_t step = 1, bit = 0; step < path.size(); step++)
    {
        uint8_t code = DirectionToBits(path[step] - path[step - 1]);
        // Right (3), then down (2) fill one byte with 0x13; a third step would run on into the
        // next byte.
        for (size_t i = 0; i < bitsPerStep; i++, bit++)
            bytes[bit / 8] |= uint8_t((code >> i & 1) << (bit % 8));
    }
    return bytes;
}

std::optional<std::vector<glm::ivec2>> BitPacker::UnpackPathDeltas(
    glm::ivec2 start, size_t tiles, std::span<const uint8_t> deltas)
{
    // Zero is asked first because tiles - 1 would wrap around. Bytes left over are ignored.
    if (tiles == 0 || deltas.size() < BytesFor(tiles - 1))
        return std::nullopt;

    std::vector<glm::ivec2> path{start};
    path.reserve(tiles);
    for (size_t bit = 0; path.size() < tiles;)
    {
        uint8_t code = 0;
        for (size_t i = 0; i < bitsPerStep; i++, bit++)
            code |= uint8_t((deltas[bit / 8] >> (bit % 8) & 1) << i);

        // The start comes from outside and may lie at the edge of what an int holds: step without a sign.
        glm::ivec2 step = BitsToDirection(code);
        path.emplace_back(
            int(unsigned(path.back().x) + unsigned(step.x)), int(unsigned(path.back().y) + unsigned(step.y)));
    }
    return path;
}

} // namespace schema
