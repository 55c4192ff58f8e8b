/*
 * Walks a traveller along a list of tiles, frame by frame, and reconciles that walk with the
 * server's reports. A report either brings way points, which are merged with the current walk, or
 * none, which ends it on the server's tile. New walks, whether local or from the server, start in
 * InitializeMovementAlongPath, which derives the speed from the one set last. The path, the index
 * of the next point and the moving flag change together: while the flag is set, the index must
 * point into the path.
 */
#include "client/map/TravellingPath.h"

#include "client/contracts/IdentifierUtils.h"
#include "client/map/MapUtils.h"
#include "client/map/Nearly.h"

using engine::Vector2;

// How far the way walked here may differ from the server's before the traveller jumps to the server's tile.
static constexpr float largestDetour = 5;
// In tiles, as the crow flies.
static constexpr int farthestWalkToRest = 4;

static constexpr float shortestWalk = 0.1f; // seconds

// Widened before the subtraction, so that distant coordinates do not overflow. Squares are enough
// for comparing.
static int64_t SquaredDistance(TilePosition a, TilePosition b)
{
    int64_t dx = int64_t(b.x) - a.x, dy = int64_t(b.y) - a.y;
    return dx * dx + dy * dy;
}

// Setting the same id again keeps what is known about the server's arrival.
void TravellingPath::currentPathId(uint16_t id)
{
    if (id != currPathId)
    {
        currPathId = id;
        pathDoneOnServer = false;
    }
    pathIdInited = true;
}

void TravellingPath::SetPathToDest(Path path, bool interrupted)
{
    pathToDestination = std::move(path);
    InitializeMovementAlongPath();
}

// Sets the pace but starts no walk: a resting traveller is still given 0.
void TravellingPath::SetSpeed(float speed)
{
    ownSpeed = speed;
    ownTraveller.speed(isLocalMoving ? speed : 0);
}

// Stops where the traveller stands, even between two tiles; SetStillPosition also puts it on a
// tile.
void TravellingPath::ClearPath()
{
    pathToDestination.clear();
    currentPathIndex = 0;
    heading = {0, 0};
    isLocalMoving = false;
    ownTraveller.speed(0);
}

void TravellingPath::SetStillPosition(TilePosition gridCoord)
{
    ownTraveller.position2d(Vector2(gridCoord));
    pathToDestination.clear();
    currentPathIndex = 0;
    isLocalMoving = false;
    ownTraveller.speed(0);
}

void TravellingPath::InitializeMovementAlongPath()
{
    if (pathToDestination.size() < 2)
    {
        ClearPath();
        return;
    }
    // A traveller already on the first tile heads for the second, so that it does not step back to
    // the first one's centre.
    currentPathIndex = ownTraveller.gridPosition() == pathToDestination[0] ? 1 : 0;

    // What is left is covered in the time that the server needs for the whole path.
    std::span<const TilePosition> path = pathToDestination;
    float whole = MapUtils::EstimatePathLength(path);
    float left = glm::distance(ownTraveller.position2d(), Vector2(path[currentPathIndex])) +
                 MapUtils::EstimatePathLength(path.subspan(currentPathIndex));
    // A path of 6 tiles at speed 2 takes 3 seconds; with 4.5 tiles left the speed becomes 1.5. The
    // result replaces the given speed, so a further start without a new SetSpeed would scale the
    // scaled one.
    ownSpeed = left / std::max(whole / ownSpeed, shortestWalk);
    ownTraveller.speed(ownSpeed);
    isLocalMoving = ownSpeed > 0;
    if (isLocalMoving)
    {
        HeadTo(path[currentPathIndex]);
        AlignVisual();
    }
}

void TravellingPath::HeadTo(TilePosition point)
{
    Vector2 way = Vector2(point) - ownTraveller.position2d();
    float length = glm::length(way);
    // On the point itself there is no direction, and dividing by the length would spoil the
    // heading.
    heading = length < 0.00001f ? Vector2(0, 0) : way / length;
}

void TravellingPath::AlignVisual()
{
    // A mostly vertical walk keeps the side it faced before, and a direction forced from elsewhere
    // has precedence.
    if (std::abs(heading.x) > 0.5f && ownTraveller.faceDirOverride() == 0)
        ownTraveller.visualFlipped(heading.x < 0);
}

// Spends the distance of one frame over as many points as it reaches. At speed 3 and 0.5 seconds
// the budget is 1.5 tiles: a point 1 tile away is reached, and the remaining 0.5 goes towards the
// next.
void TravellingPath::FollowPath(float deltaTime)
{
    if (!isLocalMoving)
        return;
    float budget = ownSpeed * deltaTime;
    while (budget > 0)
    {
        Vector2 start = ownTraveller.position2d();
        Vector2 point(pathToDestination[currentPathIndex]);
        float distance = glm::distance(start, point);
        Vector2 reached = distance <= budget ? point : start + (point - start) / distance * budget;
        ownTraveller.position2d(reached);
        if (!Map::IsNearly(reached.x, point.x) || !Map::IsNearly(reached.y, point.y))
            return;

        if (currentPathIndex + 1 == int(pathToDestination.size()))
        {
            ClearPath();
            return;
        }
        currentPathIndex++;
        // Can fall below zero when the point was only nearly reached, which ends the loop.
        budget -= distance;
        HeadTo(pathToDestination[currentPathIndex]);
        AlignVisual();
    }
}

void TravellingPath::UpdatePath(
    uint64_t parentId, bool isSelf, uint16_t pathId, const Path& wayPnts, uint32_t stamp, bool interrupted)
{
    if (isSelf)
    {
        // Without an id of its own yet, the character adopts the one from the report.
        if (!pathIdInited)
            currentPathId(pathId);
        else if (pathId != currPathId)
            return; // about a path that was left for another one
    }
    // A stamp seen before means a repeated path, which would restart the walk. A report of rest is
    // handled even then.
    if (!wayPnts.empty() && stamp == serverStamp)
        return;
    serverStamp = stamp;

    std::optional<TilePosition> serverTile = IdentifierUtils::Decode(parentId);
    if (!serverTile) // held, carried or riding
    {
        ClearPath();
        return;
    }
    if (wayPnts.empty())
        RestAt(*serverTile);
    else if (!isSelf || interrupted) // otherwise the own character keeps to its own path
        FollowServerPath(*serverTile, wayPnts);
    // Passes the speed on once more, as the branches above may have started or stopped the walk.
    SetSpeed(ownSpeed);
}

void TravellingPath::FollowServerPath(TilePosition serverTile, const Path& wayPnts)
{
    // Way points before the server's tile are behind it already. If the tile is not among them,
    // the current walk goes on.
    auto reached = std::find(wayPnts.begin(), wayPnts.end(), serverTile);
    if (reached == wayPnts.end())
        return;
    Path rest(reached, wayPnts.end());

    Path adjusted;
    if (const auto* grid = ownTraveller.navigationGrid(); grid && isLocalMoving)
        adjusted = MapUtils::AdjustPath(*grid, ownTraveller.positionOnPath(), wayPnts);
    // A new plan of 9 tiles against 6 left on the server differs by 3 and is taken; one of 12
    // differs by 6, and the traveller jumps.
    float detour = MapUtils::EstimatePathLength(adjusted) - MapUtils::EstimatePathLength(rest);
    if (!adjusted.empty() && std::abs(detour) < largestDetour)
        pathToDestination = std::move(adjusted);
    else
    {
        // Without a plan, a traveller that is on the server's tile already is not moved to its
        // centre.
        if (!adjusted.empty() || ownTraveller.gridPosition() != serverTile)
            SetStillPosition(serverTile);
        pathToDestination = std::move(rest);
    }
    InitializeMovementAlongPath();
}

void TravellingPath::RestAt(TilePosition serverTile)
{
    // Tried from the least visible to the most: cutting the path, a short walk, then the jump.
    bool arrives = isLocalMoving ? TryTruncatePathToServerDest(serverTile) || TryWalkTo(serverTile)
                                 : ownTraveller.gridPosition() == serverTile;
    if (!arrives)
        SetStillPosition(serverTile);
    pathDoneOnServer = true;
}

bool TravellingPath::TryTruncatePathToServerDest(TilePosition dest)
{
    if (pathToDestination.empty())
        return false;
    // Starts at the point being walked to, so a tile already passed does not count as found.
    auto found = std::find(pathToDestination.begin() + currentPathIndex, pathToDestination.end(), dest);
    if (found == pathToDestination.end())
        return false;
    if (found + 1 != pathToDestination.end())
    {
        pathToDestination.erase(found + 1, pathToDestination.end());
        SetSpeed(ownSpeed);
    }
    return true;
}

bool TravellingPath::TryWalkTo(TilePosition serverTile)
{
    TilePosition start = ownTraveller.positionOnPath();
    const auto* grid = ownTraveller.navigationGrid();
    // An offset of (3, 2) gives 13, within 16, and may be walked; (3, 3) gives 18 and may not. The
    // path found must also be short, since obstacles can lengthen it.
    if (!grid || SquaredDistance(start, serverTile) > farthestWalkToRest * farthestWalkToRest)
        return false;
    Path path = MapUtils::CalculateLimitedPath(*grid, start, serverTile, MapUtils::Unreachable::NoPath, {});
    if (path.empty() || MapUtils::EstimatePathLength(path) >= largestDetour)
        return false;
    SetPathToDest(std::move(path), false);
    return true;
}

TilePosition TravellingPath::findClosestWayPoint(TilePosition pos) const
{
    // The first of equals wins in min_element, hence the search from the end.
    return *std::min_element(pathToDestination.rbegin(), pathToDestination.rend(), // the later one of two equally close
        [&](TilePosition a, TilePosition b) { return SquaredDistance(a, pos) < SquaredDistance(b, pos); });
}

std::optional<TilePosition> TravellingPath::GetPathDestPosition() const
{
    return pathToDestination.empty() ? std::nullopt : std::optional(pathToDestination.back());
}
