#pragma once

#include "client/contracts/ENeighbourGrid.h"
#include "client/map/PathFinder.h"

// Plans the ways of characters and animals, all with one shared path finder. A path begins with the tile that the
// traveller starts from and has at least two tiles: two equal ones when it is there already. An empty path means
// that there is no way.
struct MapUtils
{
    using Path = std::vector<TilePosition>;

    static constexpr int kChunkSize = 8;
    static constexpr int kChunkMask = -8;

    static TilePosition ChunkPosition(TilePosition tile) { return tile & kChunkMask; } // the chunk's origin

    // Without neighbours, a path to the target or else to the closest tile that can be reached. With some of the four
    // sides, the shortest path to the target or to one of those neighbours: the way to stand next to an object.
    static Path CalculatePath(const Map::IWeightedGraph& navigationGrid, TilePosition source, TilePosition target,
        ENeighbourGrid neighbor = ENeighbourGrid::None);

    enum class Unreachable
    {
        NoPath,
        GoNear
    };
    static Path CalculateLimitedPath(const Map::IWeightedGraph& navigationGrid, TilePosition source, TilePosition dest,
        Unreachable approx, SearchBox box);

    // Fits a path to a traveller that stands at the origin, on the path or beside it. Empty when its end cannot
    // be reached.
    static Path AdjustPath(const Map::IWeightedGraph& navigationGrid, TilePosition origin, const Path& path);

    // A step along a row or a column counts 1, one to a diagonal neighbour the square root of two.
    static float EstimatePathLength(std::span<const TilePosition> path);
};
