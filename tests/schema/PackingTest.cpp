/*
 * Tests that a path of neighbouring tiles packs into three bits a step and unpacks to the same
 * tiles.
 */
#include <gtest/gtest.h>

#include "schema/BitPacker.h"

using schema::BitPacker;
using Tiles = std::vector<glm::ivec2>;

TEST(BitPacker, PacksThreeBitsAStep)
{
    struct
    {
        Tiles path;
        std::vector<uint8_t> deltas;
    } cases[] = {
        {{{10, 10}}, {}},
        {{{10, 10}, {11, 10}, {11, 11}, {10, 12}}, {0x53, 0x01}},
        {{{0, 0}, {1, 0}, {2, 0}, {3, 0}, {4, 0}, {5, 0}, {6, 0}, {7, 0}, {8, 0}}, {0xDB, 0xB6, 0x6D}},
        {{{0, 0}, {-1, -1}, {0, -2}, {0, -3}, {-1, -3}, {-2, -2}}, {0x74, 0x50}},
    };
    for (auto& [path, deltas] : cases)
    {
        // Steps fill the low bits first: codes 3, 2 and 5 give 3 + 2 * 8 + 5 * 64 = 339, or
        // 0x0153, stored as 53 01.
        EXPECT_EQ(BitPacker::PackPathDeltas(path), deltas);
        EXPECT_EQ(BitPacker::UnpackPathDeltas(path[0], path.size(), deltas), path);
    }
}

TEST(BitPacker, RefusesAPathWithoutAllItsSteps)
{
    // Eight bits hold two whole steps, but four tiles need three.
    const uint8_t deltas[] = {0x53};
    EXPECT_FALSE(BitPacker::UnpackPathDeltas({0, 0}, 0, deltas));
    EXPECT_FALSE(BitPacker::UnpackPathDeltas({0, 0}, 4, deltas));
    EXPECT_TRUE(BitPacker::UnpackPathDeltas({0, 0}, 2, deltas));
}
