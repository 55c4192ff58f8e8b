#include "client/map/TravellingPath.h"

#include "client/contracts/IdentifierUtils.h"
#include "client/map/MapUtils.h"
#include "client/map/Nearly.h"

using engine::Vector2;

// How far the way walked here may differ from the server's before the traveller jumps to the server's tile.
static constexpr float largestDetour = 5;
static constexpr int farthestWalkToRest = 4;

static constexpr float shortestWalk = 0.1f; // seconds

static int64_t SquaredDistance(TilePosition a, TilePosition b)
{
    int64_t dx = int64_t(b.x) - a.x, dy = int64_t(b.y) - a.y;
    return dx * dx + dy * dy;
}

void TravellingPath::currentPathId(uint16_t id)
{
    if (id != m_currPathId)
    {
        m_currPathId = id;
        _currPathDoneOnServer = false;
    }
    _pathIdInited = true;
}

void TravellingPath::SetPathToDest(Path path, bool interrupted)
{
    m_path2Dest = std::move(path);
    InitializeMovementAlongPath();
}

void TravellingPath::SetSpeed(float speed)
{
    _speed = speed;
    _traveller.speed(_isLocalMoving ? speed : 0);
}

void TravellingPath::ClearPath()
{
    m_path2Dest.clear();
    _currentPathIndex = 0;
    _heading = {0, 0};
    _isLocalMoving = false;
    _traveller.speed(0);
}

void TravellingPath::SetStillPosition(TilePosition gridCoord)
{
    _traveller.position2d(Vector2(gridCoord));
    m_path2Dest.clear();
    _currentPathIndex = 0;
    _isLocalMoving = false;
    _traveller.speed(0);
}

void TravellingPath::InitializeMovementAlongPath()
{
    if (m_path2Dest.size() < 2)
    {
        ClearPath();
        return;
    }
    _currentPathIndex = _traveller.gridPosition() == m_path2Dest[0] ? 1 : 0;

    // What is left is covered in the time that the server needs for the whole path.
    std::span<const TilePosition> path = m_path2Dest;
    float whole = MapUtils::EstimatePathLength(path);
    float left = glm::distance(_traveller.position2d(), Vector2(path[_currentPathIndex])) +
                 MapUtils::EstimatePathLength(path.subspan(_currentPathIndex));
    _speed = left / std::max(whole / _speed, shortestWalk);
    _traveller.speed(_speed);
    _isLocalMoving = _speed > 0;
    if (_isLocalMoving)
    {
        HeadTo(path[_currentPathIndex]);
        AlignVisual();
    }
}

void TravellingPath::HeadTo(TilePosition point)
{
    Vector2 way = Vector2(point) - _traveller.position2d();
    float length = glm::length(way);
    _heading = length < 0.00001f ? Vector2(0, 0) : way / length;
}

void TravellingPath::AlignVisual()
{
    if (std::abs(_heading.x) > 0.5f && _traveller.faceDirOverride() == 0)
        _traveller.visualFlipped(_heading.x < 0);
}

void TravellingPath::FollowPath(float deltaTime)
{
    if (!_isLocalMoving)
        return;
    float budget = _speed * deltaTime;
    while (budget > 0)
    {
        Vector2 start = _traveller.position2d();
        Vector2 point(m_path2Dest[_currentPathIndex]);
        float distance = glm::distance(start, point);
        Vector2 reached = distance <= budget ? point : start + (point - start) / distance * budget;
        _traveller.position2d(reached);
        if (!Map::IsNearly(reached.x, point.x) || !Map::IsNearly(reached.y, point.y))
            return;

        if (_currentPathIndex + 1 == int(m_path2Dest.size()))
        {
            ClearPath();
            return;
        }
        _currentPathIndex++;
        budget -= distance;
        HeadTo(m_path2Dest[_currentPathIndex]);
        AlignVisual();
    }
}

void TravellingPath::UpdatePath(
    uint64_t parentId, bool isSelf, uint16_t pathId, const Path& wayPnts, uint32_t stamp, bool interrupted)
{
    if (isSelf)
    {
        if (!_pathIdInited)
            currentPathId(pathId);
        else if (pathId != m_currPathId)
            return; // about a path that was left for another one
    }
    if (!wayPnts.empty() && stamp == _serverStamp)
        return;
    _serverStamp = stamp;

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
    SetSpeed(_speed);
}

void TravellingPath::FollowServerPath(TilePosition serverTile, const Path& wayPnts)
{
    auto reached = std::find(wayPnts.begin(), wayPnts.end(), serverTile);
    if (reached == wayPnts.end())
        return;
    Path rest(reached, wayPnts.end());

    Path adjusted;
    if (const auto* grid = _traveller.navigationGrid(); grid && _isLocalMoving)
        adjusted = MapUtils::AdjustPath(*grid, _traveller.positionOnPath(), wayPnts);
    float detour = MapUtils::EstimatePathLength(adjusted) - MapUtils::EstimatePathLength(rest);
    if (!adjusted.empty() && std::abs(detour) < largestDetour)
        m_path2Dest = std::move(adjusted);
    else
    {
        if (!adjusted.empty() || _traveller.gridPosition() != serverTile)
            SetStillPosition(serverTile);
        m_path2Dest = std::move(rest);
    }
    InitializeMovementAlongPath();
}

void TravellingPath::RestAt(TilePosition serverTile)
{
    bool arrives = _isLocalMoving ? TryTruncatePathToServerDest(serverTile) || TryWalkTo(serverTile)
                                  : _traveller.gridPosition() == serverTile;
    if (!arrives)
        SetStillPosition(serverTile);
    _currPathDoneOnServer = true;
}

bool TravellingPath::TryTruncatePathToServerDest(TilePosition dest)
{
    if (m_path2Dest.empty())
        return false;
    auto found = std::find(m_path2Dest.begin() + _currentPathIndex, m_path2Dest.end(), dest);
    if (found == m_path2Dest.end())
        return false;
    if (found + 1 != m_path2Dest.end())
    {
        m_path2Dest.erase(found + 1, m_path2Dest.end());
        SetSpeed(_speed);
    }
    return true;
}

bool TravellingPath::TryWalkTo(TilePosition serverTile)
{
    TilePosition start = _traveller.positionOnPath();
    const auto* grid = _traveller.navigationGrid();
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
    return *std::min_element(m_path2Dest.rbegin(), m_path2Dest.rend(), // the later one of two equally close
        [&](TilePosition a, TilePosition b) { return SquaredDistance(a, pos) < SquaredDistance(b, pos); });
}

std::optional<TilePosition> TravellingPath::GetPathDestPosition() const
{
    return m_path2Dest.empty() ? std::nullopt : std::optional(m_path2Dest.back());
}
