/*
 * Runs a table of small grids through the path search and compares whole paths, start and goal
 * included where the goal can be reached.
 */
#include "client/workshop/PathFind.h"

#include <gtest/gtest.h>

using PathFind::Point;

TEST(PathFind, FindsTheCheapestWay)
{
    struct Case
    {
        const char* name;
        std::vector<std::vector<float>> prices; // columns from the west, each from the south
        Point from, to;
        std::vector<Point> path;
    };
    const Case cases[] = {
        {"nowhere to go", {{1}, {1}}, {1, 0}, {1, 0}, {}},
        {"a corridor", {{1}, {1}, {1}, {1}}, {0, 0}, {3, 0}, {{0, 0}, {1, 0}, {2, 0}, {3, 0}}},
        {"diagonally", {{1, 1}, {1, 1}}, {0, 0}, {1, 1}, {{0, 0}, {1, 1}}},
        {"around a wall", {{1, 1}, {0, 1}, {1, 1}}, {0, 0}, {2, 0}, {{0, 0}, {1, 1}, {2, 0}}},
        {"around dear ground", {{1, 1}, {3, 1}, {1, 1}}, {0, 0}, {2, 0}, {{0, 0}, {1, 1}, {2, 0}}},
        {"through ground that is dear, but shorter", {{1, 1}, {1.5f, 1}, {1, 1}}, {0, 0}, {2, 0},
            {{0, 0}, {1, 0}, {2, 0}}},
        {"as close as possible", {{1}, {1}, {0}, {1}}, {0, 0}, {3, 0}, {{1, 0}}},
    };
    for (const Case& test : cases)
    {
        PathFind::Grid grid(test.prices);
        // What the first search noted in the grid must not change the second.
        for (int i = 0; i < 2; i++) // also on a grid that was searched before
            EXPECT_EQ(PathFind::Pathfinding::FindPath(grid, test.from, test.to), test.path) << test.name;
    }
}
