/*
 * Derives repeatable numbers from tile coordinates alone, with no state between calls. Most come
 * from a table of 16 by 16 values built at compile time, which is laid over the map in blocks and
 * shifted for each block.
 */
#include "client/objects/parts/RandomUtils.h"

static constexpr int side = 16;

static constexpr std::array<float, side* side> randValues = []
{
    std::array<float, side * side> values{0.7868f, 0.2505f, 0.7107f, 0.9467f, 0.0193f, 0.4049f, 0.2513f, 0.0227f,
        0.5206f, 0.3447f, 0.2742f, 0.5610f, 0.1400f, 0.5439f, 0.5219f, 0.8571f};
    uint32_t random = 1;
    for (size_t i = side; i < values.size(); i++)
    {
        // The product wraps at 32 bits, as such a generator needs. Its low bits repeat soon, so
        // the next line drops eight of them; the values run from 0.0057 to 0.9989.
        random = random * 1664525 + 1013904223;
        values[i] = float((random >> 8) % 9933 + 57) / 10000;
    }
    return values;
}();

static constexpr std::array<std::pair<float, float>, 7> ownOffsets{
    {{-0.17365f, 0.98481f}, {-0.87822f, 0.47826f}, {-0.92148f, -0.38842f}, {-0.27087f, -0.96262f},
        {0.58371f, -0.81196f}, {0.99875f, -0.04990f}, {0.66173f, 0.74974f}}};

float RandomUtils::uniformRand(int x, int y, float offset)
{
    int a = calculateIndex(x, side), b = calculateIndex(y, side);
    // The block index is rounded down, so the place in the block is 0 to 15 for negative tiles
    // too: x = -1 lies in block -1, column 15.
    float value = randValues[size_t((x - side * a) + side * (y - side * b))];
    // Neighbouring blocks take the same table shifted by parts of the golden section.
    auto shift = float(std::fmod(a * 1.618033988749895 + b * 0.707106781186547, 1.0));
    float result = std::fmod((value + offset) + shift, 1.0f);
    // fmod keeps the sign of its first argument, so negative results are lifted into the range.
    return result < 0 ? result + 1 : result;
}

engine::Vector2 RandomUtils::randOffsetInTile(int x, int y)
{
    uint32_t sum = 5 * uint32_t(y) + 3 * uint32_t(x);
    uint32_t k = int32_t(sum) < 0 ? 0 - sum : sum;
    // Tile (1, 2) gives 13, and 13 % 7 picks the last direction.
    auto [dx, dy] = ownOffsets[k % ownOffsets.size()];
    return engine::Vector2(dx, dy) * 0.4f;
}

int RandomUtils::calculateIndex(int value, int size)
{
    if (size == 0)
        return 0;
    // Division rounds towards zero, so a negative quotient with a remainder goes one lower: -1 /
    // 16 gives -1, while -16 / 16 is -1 already.
    int index = value / size;
    return value % size != 0 && (value < 0) != (size < 0) ? index - 1 : index;
}

float RandomUtils::getOff(int k)
{
    constexpr std::array offsets{0.4f, 0.1f, -0.4f, -0.1f};
    // Widened first, because the smallest int has no positive counterpart.
    return offsets[size_t(std::abs(int64_t(k)) % 4)];
}
