/*
 * Searches a grid of priced cells for a way with A*. The grid owns the nodes, and FindPath writes
 * costs and parents straight into them, so a grid serves one search at a time. Once the target is
 * the cheapest open cell, the way is read back along the parents and turned round.
 */
#include "client/workshop/PathFind.h"

namespace PathFind
{

void Node::Init(float price, int x, int y) { *this = {price != 0, x, y, price}; }

Grid::Grid(const std::vector<std::vector<float>>& prices)
{
    for (int x = 0; x < int(prices.size()); x++)
    {
        auto& column = nodes.emplace_back(prices[size_t(x)].size());
        for (int y = 0; y < int(column.size()); y++)
            column[size_t(y)].Init(prices[size_t(x)][size_t(y)], x, y);
    }
}

std::vector<Node*> Grid::GetNeighbours(const Node& node)
{
    std::vector<Node*> neighbours;
    // The range is cut at the edges: a corner cell of a larger grid gets 3 neighbours, an inner
    // one 8. Closed cells are among them, and FindPath skips those.
    for (int x = std::max(node.gridX - 1, 0); x <= std::min(node.gridX + 1, gridSizeX() - 1); x++)
        for (int y = std::max(node.gridY - 1, 0); y <= std::min(node.gridY + 1, gridSizeY() - 1); y++)
            if (x != node.gridX || y != node.gridY)
                neighbours.push_back(&At({x, y}));
    return neighbours;
}

int Pathfinding::GetDistance(const Node& a, const Node& b)
{
    int dx = std::abs(a.gridX - b.gridX), dy = std::abs(a.gridY - b.gridY);
    // Diagonal as far as possible, then straight: 5 by 2 cells make 14 * 2 + 10 * 3 = 58.
    return 14 * std::min(dx, dy) + 10 * std::abs(dx - dy);
}

static std::vector<Point> RetracePath(const Node& start, const Node* end)
{
    std::vector<Point> path;
    // Stops at the start by its address, so a parent left there by an earlier search is never
    // followed.
    for (; end != &start; end = end->parent)
        path.push_back({end->gridX, end->gridY});
    path.push_back({start.gridX, start.gridY});
    std::ranges::reverse(path);
    return path;
}

std::vector<Point> Pathfinding::FindPath(Grid& grid, Point startPos, Point targetPos)
{
    if (startPos == targetPos)
        return {};
    Node &start = grid.At(startPos), &target = grid.At(targetPos);
    std::vector<Node*> open{&start}, closed;
    start.gCost = start.hCost = 0; // an earlier search may have left its own
    while (!open.empty())
    {
        auto next =
            std::ranges::min_element(open, {}, [](Node* node) { return std::pair(node->fCost(), node->hCost); });
        Node* current = *next;
        if (current == &target)
            return RetracePath(start, current);
        open.erase(next);
        closed.push_back(current);
        for (Node* neighbour : grid.GetNeighbours(*current))
        {
            if (!neighbour->walkable || std::ranges::count(closed, neighbour))
                continue;
            // The cell that is entered sets the price: a straight step onto a penalty of 1.5 costs
            // 15.
            int cost = current->gCost + int(float(GetDistance(*current, *neighbour)) * neighbour->penalty);
            bool isOpen = std::ranges::count(open, neighbour);
            if (isOpen && cost >= neighbour->gCost)
                continue;
            neighbour->gCost = cost;
            neighbour->hCost = GetDistance(*neighbour, target);
            neighbour->parent = current;
            if (!isOpen)
                open.push_back(neighbour);
        }
    }
    // The start is closed first, so there is a cell to choose even when it is walled in.
    const Node& closest =
        **std::ranges::min_element(closed, {}, [&](Node* node) { return GetDistance(*node, target); });
    return {{closest.gridX, closest.gridY}};
}

} // namespace PathFind
