#pragma once

#include "client/contracts/IWeightedGraph.h"
#include "client/map/PassGrid.h"

namespace Map
{

// The map as one kind of traveller sees it: which steps it can make. All of them read the same passability.
class NavigationGrid : public IWeightedGraph
{
public:
    explicit NavigationGrid(const PassGrid& grid) : grid(grid) {}

    float Distance(TilePosition from, TilePosition to) const final { return PassGrid::Distance(from, to); }
    void GetNeighbours(TilePosition tile, std::vector<TilePosition>& neighbours) const final
    {
        neighbours.clear();
        for (TilePosition direction : PassGrid::Directions)
            neighbours.push_back(tile + direction);
    }

protected:
    static float CostWhen(bool passable, TilePosition from, TilePosition to)
    {
        return passable ? PassGrid::Distance(from, to) : impossible;
    }

    const PassGrid& grid;
};

class LandNavigationGrid final : public NavigationGrid
{
public:
    using NavigationGrid::NavigationGrid;
    float Cost(TilePosition from, TilePosition to) const override
    {
        return CostWhen(grid.IsLandPassable(from, to), from, to);
    }
};

// Swimmers pass every edge between two tiles of water.
class WaterNavigationGrid final : public NavigationGrid
{
public:
    using NavigationGrid::NavigationGrid;
    float Cost(TilePosition from, TilePosition to) const override
    {
        return CostWhen(grid.IsWaterPassable(to), from, to);
    }
};

// Animals in low air cross everything but walls.
class AirNavigationGrid final : public NavigationGrid
{
public:
    using NavigationGrid::NavigationGrid;
    float Cost(TilePosition from, TilePosition to) const override
    {
        return CostWhen(grid.IsLowAirPassable(from, to), from, to);
    }
};

} // namespace Map
