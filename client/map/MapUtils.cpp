/*
 * Turns the raw results of one shared PathFinder into paths for travellers. A raw result is empty
 * when source and target are the same, holds just the closest tile reached when the target is out
 * of reach, and is otherwise the whole way. Callers must therefore test IsUnreachable before
 * AtLeastTwo makes a path of it.
 */
#include "client/map/MapUtils.h"

using Path = MapUtils::Path;

static const Path& Find(const Map::IWeightedGraph& graph, TilePosition source, TilePosition target, SearchBox box = {})
{
    // The returned reference is to the finder's own list, which the next search overwrites; copy
    // what must outlast it.
    static PathFinder pathFinder;
    return pathFinder.Find(graph, source, target, box);
}

static bool IsUnreachable(const Path& found) { return found.size() == 1; }

static Path AtLeastTwo(const Path& found, TilePosition source) { return found.empty() ? Path{source, source} : found; }

static Path PathNextTo(
    const Map::IWeightedGraph& graph, TilePosition source, TilePosition target, ENeighbourGrid neighbor)
{
    static constexpr std::pair<ENeighbourGrid, TilePosition> sides[]{{ENeighbourGrid::North, {0, 1}},
        {ENeighbourGrid::South, {0, -1}}, {ENeighbourGrid::West, {-1, 0}}, {ENeighbourGrid::East, {1, 0}}};

    std::optional<Path> best;
    auto consider = [&](TilePosition candidate)
    {
        const Path& found = Find(graph, source, candidate);
        // Compares numbers of tiles, not lengths. On a tie the earlier candidate stays, the target
        // itself before its sides. An empty result wins, as the source is already there.
        if (!IsUnreachable(found) && (!best || found.size() < best->size()))
            best = found;
    };
    consider(target);
    for (auto& [side, offset] : sides)
        if (Has(neighbor, side))
            consider(target + offset);
    return best ? AtLeastTwo(*best, source) : Path{};
}

Path MapUtils::CalculatePath(
    const Map::IWeightedGraph& navigationGrid, TilePosition source, TilePosition target, ENeighbourGrid neighbor)
{
    if (neighbor != ENeighbourGrid::None)
        return PathNextTo(navigationGrid, source, target, neighbor);
    return CalculateLimitedPath(navigationGrid, source, target, Unreachable::GoNear, {});
}

Path MapUtils::CalculateLimitedPath(const Map::IWeightedGraph& navigationGrid, TilePosition source, TilePosition dest,
    Unreachable approx, SearchBox box)
{
    // The closest tile may lie behind a detour, so the second search gets as much room as the first.
    box = box.Resolve(source, dest);
    const Path* found = &Find(navigationGrid, source, dest, box);
    if (IsUnreachable(*found))
    {
        if (approx == Unreachable::NoPath)
            return {};
        // When the source is walled in, the closest tile is the source itself: this search comes
        // back empty and the path becomes the source twice.
        found = &Find(navigationGrid, source, TilePosition(found->front()), box);
    }
    return AtLeastTwo(*found, source);
}

Path MapUtils::AdjustPath(const Map::IWeightedGraph& navigationGrid, TilePosition origin, const Path& path)
{
    // On the path, the tiles already passed are cut off without a new search: A, B, C seen from B
    // becomes B, C.
    if (auto standsOn = std::find(path.begin(), path.end(), origin); standsOn != path.end())
    {
        Path rest(standsOn, path.end());
        if (rest.size() == 1)
            rest.push_back(origin);
        return rest;
    }
    // Needs a path with at least one tile, as its last one is the target.
    const Path& found = Find(navigationGrid, origin, path.back());
    return IsUnreachable(found) ? Path{} : AtLeastTwo(found, origin);
}

float MapUtils::EstimatePathLength(std::span<const TilePosition> path)
{
    float length = 0;
    // The tiles (0,0), (1,0), (2,1) give 1 + 1.414 = 2.414; fewer than two tiles give 0.
    for (size_t i = 1; i < path.size(); i++)
        length += path[i].x == path[i - 1].x || path[i].y == path[i - 1].y ? 1.f : 1.4142135f;
    return length;
}
