#pragma once

#include "engine/base/Standard.h"

// A small path finder over a rectangle of cells, for land that isn't in the game yet.
namespace PathFind
{

struct Point
{
    int x, y;
    bool operator==(const Point&) const = default;
};

struct Node
{
    bool walkable = false;
    int gridX = 0, gridY = 0;
    float penalty = 0; // how much dearer than others it is to enter
    int gCost = 0, hCost = 0;
    Node* parent = nullptr;

    int fCost() const { return gCost + hCost; }
    void Init(float price, int x, int y); // a price of 0 closes the cell
};

class Grid
{
public:
    explicit Grid(const std::vector<std::vector<float>>& prices); // by x, then by y

    int gridSizeX() const { return int(nodes.size()); }
    int gridSizeY() const { return nodes.empty() ? 0 : int(nodes[0].size()); }
    Node& At(Point point) { return nodes[size_t(point.x)][size_t(point.y)]; }
    std::vector<Node*> GetNeighbours(const Node& node);

private:
    std::vector<std::vector<Node>> nodes;
};

struct Pathfinding
{
    // The cells from the start to the target, both included. None when they are the same, and only the closest cell
    // that can be reached when there is no way.
    static std::vector<Point> FindPath(Grid& grid, Point startPos, Point targetPos);
    static int GetDistance(const Node& a, const Node& b); // 10 a step, 14 a diagonal one
};

} // namespace PathFind
