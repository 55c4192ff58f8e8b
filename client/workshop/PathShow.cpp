/*
 * Draws the field as a grid of buttons and colours the way that PathFind finds over it. Clicks
 * change the prices, and ShowWay then builds a new grid from them, searches again and recolours
 * every cell, so nothing of an older search remains.
 */
#include "client/workshop/PathShow.h"

#include "client/core/tools/Utilities.h"
#include "engine/scene/Runtime.h"

void PathShow::OnStart()
{
    // Cells are made from the top row down, while y counts upwards; ShowWay turns the rows round
    // again with rows - 1 - y.
    for (int y = rows - 1; y >= 0; y--)
        for (int x = 0; x < columns; x++)
        {
            engine::SceneObject& cell = engine::Copy(*cellPrefab, &object());
            cells.emplace_back(cell.Get<engine::Image>());
            // Each button keeps a reference into prices, which therefore must not be resized.
            Listen(cell.Get<engine::Button>()->clicked,
                [this, &price = prices[size_t(x)][size_t(y)]]
                {
                    price = price > 0 ? 0.f : 1.f;
                    ShowWay();
                });
        }
    // Leaves only y = 0 open in column 3, so the first way must pass there.
    for (int y : {1, 2, 3})
        prices[3][size_t(y)] = 0;
    ShowWay();
}

void PathShow::ShowWay()
{
    PathFind::Grid grid(prices);
    const auto way = PathFind::Pathfinding::FindPath(grid, {0, 0}, {columns - 1, rows - 1});
    const auto lines = Utilities::SplitList(cells, columns);
    for (int y = 0; y < rows; y++)
        for (int x = 0; x < columns; x++)
        {
            const PathFind::Point place{x, rows - 1 - y};
            const bool isOpen = grid.At(place).walkable, isOnWay = std::ranges::count(way, place) > 0;
            lines[size_t(y)][size_t(x)]->color(isOnWay  ? engine::Color{0.66f, 0.82f, 0.41f}
                                               : isOpen ? engine::Color{1, 0.95f, 0.82f}
                                                        : engine::Color{0.56f, 0.36f, 0.21f});
        }
}
