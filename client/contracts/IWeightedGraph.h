#pragma once

#include "client/contracts/TilePosition.h"

namespace Map
{

// What a path search needs to know of a map: where one can go from a tile and what each step costs.
struct IWeightedGraph
{
    // The cost of a step that cannot be made.
    static constexpr float impossible = std::numeric_limits<float>::max();

    virtual ~IWeightedGraph() = default;

    virtual float Cost(
        TilePosition from, TilePosition to) const = 0; // of the step to a neighbour: the distance or more
    virtual float Distance(TilePosition from, TilePosition to) const = 0; // estimated, over any distance
    virtual void GetNeighbours(TilePosition tile, std::vector<TilePosition>& neighbours) const = 0;
};

} // namespace Map
