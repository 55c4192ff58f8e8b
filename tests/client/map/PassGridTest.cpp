/*
 * Checks how passability bits, sent in blocks of 8 by 8 tiles, decide which steps a traveller may
 * take. The Passability helper builds blocks bit by bit and passes them to a PassGrid, which is
 * asked directly or through the land, water and air grids. Those three share one PassGrid, so
 * their costs differ by rule and not by data.
 */
#include "client/map/NavigationGrid.h"

#include <gtest/gtest.h>

using namespace Map;

using Tiles = std::vector<TilePosition>;

namespace
{

// Sets single bits of the blocks around the origin.
struct Passability
{
    std::map<std::pair<int, int>, std::array<std::array<uint8_t, 8>, 4>> blocks;
    PassGrid grid;

    // A value is the index of its bit set within a block, so the order matters.
    enum Set
    {
        Land,
        Left,
        Down,
        Water
    };
    // Tile (-1, 1) lies in block (-1, 0), row 1, bit 7: shift and mask round down for negative
    // tiles too. The whole block is sent again each time, so bits opened earlier must be kept in
    // the map.
    void Open(Set set, TilePosition tile)
    {
        auto& block = blocks[{tile.x >> 3, tile.y >> 3}];
        block[set][tile.y & 7] |= uint8_t(1 << (tile.x & 7));
        grid.UpdateBlock(tile, block[Land], block[Left], block[Down], block[Water]);
    }
};

} // namespace

TEST(PassGrid, ReadsBitsOfTheRightBlock)
{
    PassGrid grid;
    const std::array<uint8_t, 8> lastBit{0, 0, 0, 0, 0, 0, 0, 0x80}, none{};
    grid.UpdateBlock({-8, -8}, lastBit, none, none, none);
    EXPECT_TRUE(grid.IsLandPassable({-1, -1}));
    EXPECT_FALSE(grid.IsLandPassable({-2, -1}));
    EXPECT_FALSE(grid.IsLandPassable({7, 7}));

    grid.UpdateBlock({0, 0}, std::span(lastBit).first(3), {}, {}, lastBit); // bytes that are missing count as clear
    EXPECT_FALSE(grid.IsLandPassable({7, 7}));
    EXPECT_TRUE(grid.IsWaterPassable({7, 7}));

    // The predicate names the blocks that stay: (0, 0) goes, (-8, -8) is left.
    grid.PurgeStaleData([](TilePosition origin) { return origin != TilePosition(0, 0); });
    EXPECT_FALSE(grid.IsWaterPassable({7, 7})) << "the block asked for last is gone";
    EXPECT_EQ(grid.blockCount(), 1);
}

TEST(PassGrid, StepsCrossOpenEdges)
{
    using enum Passability::Set;
    const TilePosition home(0, 0);
    struct Case
    {
        TilePosition to;
        std::vector<std::pair<Passability::Set, TilePosition>> open;
        bool passable;
    };
    // A Left bit opens the edge to the west neighbour, a Down bit the one to the south. A diagonal
    // step needs both edges of one way round the corner: to (1, 1) either up then right, or right
    // then up.
    const Case cases[]{
        {{0, 1}, {{Down, {0, 1}}}, true},
        {{0, -1}, {{Down, {0, 0}}}, true},
        {{-1, 0}, {{Left, {0, 0}}}, true},
        {{1, 0}, {{Left, {1, 0}}}, true},
        {{1, 0}, {{Left, {0, 0}}, {Down, {1, 0}}}, false},
        // Round each side of the corner, and two halves of different ways.
        {{1, 1}, {{Down, {0, 1}}, {Left, {1, 1}}}, true},
        {{1, 1}, {{Left, {1, 0}}, {Down, {1, 1}}}, true},
        {{1, 1}, {{Down, {0, 1}}, {Down, {1, 1}}}, false},
        {{-1, 1}, {{Down, {0, 1}}, {Left, {0, 1}}}, true},
        {{-1, 1}, {{Left, {0, 0}}, {Down, {-1, 1}}}, true},
        {{-1, 1}, {{Left, {0, 0}}, {Left, {0, 1}}}, false},
        {{-1, -1}, {{Down, {0, 0}}, {Left, {0, -1}}}, true},
        {{-1, -1}, {{Left, {0, 0}}, {Down, {-1, 0}}}, true},
        {{1, -1}, {{Down, {0, 0}}, {Left, {1, -1}}}, true},
        {{1, -1}, {{Left, {1, 0}}, {Down, {1, 0}}}, true},
        {{1, -1}, {{Left, {1, -1}}, {Down, {1, 0}}}, false},
    };
    for (const Case& c : cases)
    {
        Passability map;
        for (auto& [set, tile] : c.open)
            map.Open(set, tile);
        EXPECT_EQ(map.grid.IsPassableThroughEdges(home, c.to), c.passable)
            << "case " << &c - cases << " to " << c.to.x << " " << c.to.y;
    }
}

TEST(NavigationGrid, EachKindOfTravellerHasItsOwnCosts)
{
    using enum Passability::Set;
    Passability map;
    map.Open(Land, {1, 0});
    map.Open(Left, {1, 0});
    map.Open(Water, {0, 1}); // behind a closed edge
    LandNavigationGrid land(map.grid);
    WaterNavigationGrid water(map.grid);
    AirNavigationGrid air(map.grid);

    // Land needs the open edge and the target's land bit, air the edge alone, water the water bit
    // alone.
    EXPECT_EQ(land.Cost({0, 0}, {1, 0}), 1);
    EXPECT_EQ(land.Cost({1, 0}, {0, 0}), IWeightedGraph::impossible) << "the edge is open, the tile is not";
    EXPECT_EQ(air.Cost({1, 0}, {0, 0}), 1);
    EXPECT_EQ(water.Cost({0, 0}, {0, 1}), 1);
    EXPECT_EQ(air.Cost({0, 0}, {0, 1}), IWeightedGraph::impossible);

    EXPECT_EQ(land.Distance({0, 0}, {1, 1}), 1.4142135f);
    // Four straight steps, less 2 - sqrt(2) for the one diagonal that replaces two of them: about
    // 3.414.
    EXPECT_EQ(land.Distance({0, 0}, {3, -1}), 4 - 0.58578646f);
    EXPECT_EQ(land.Distance({0, 0}, {0, 2}), 2);

    // Old contents are dropped, and the eight tiles come clockwise from the north, closed ones
    // included.
    Tiles neighbours{{9, 9}};
    land.GetNeighbours({2, 3}, neighbours);
    EXPECT_EQ(neighbours, (Tiles{{2, 4}, {3, 4}, {3, 3}, {3, 2}, {2, 2}, {1, 2}, {1, 3}, {1, 4}}));
}
