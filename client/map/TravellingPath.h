#pragma once

#include "client/contracts/ITraveller.h"

// Moves one character or animal over the map, tile by tile, so that it arrives when the server's does. The server
// owns all positions: each of its reports is compared with the path walked here, which is kept, cut, planned anew
// or given up for the server's tile.
//
// Paths of the own character start here and carry an id, by which the server's reports about them are known.
class TravellingPath
{
public:
    using Path = std::vector<TilePosition>;

    explicit TravellingPath(ITraveller& traveller) : ownTraveller(traveller) {}

    void SetPathToDest(Path path, bool interrupted);
    void SetSpeed(float speed); // as the server gives it, before each of its path reports

    // One path report of the server. Without way points the traveller rests there.
    void UpdatePath(
        uint64_t parentId, bool isSelf, uint16_t pathId, const Path& wayPnts, uint32_t stamp, bool interrupted);
    void FollowPath(float deltaTime);
    void ClearPath();
    void SetStillPosition(TilePosition gridCoord);
    bool TryTruncatePathToServerDest(TilePosition dest);

    TilePosition findClosestWayPoint(TilePosition pos) const; // the path must not be empty
    std::optional<TilePosition> GetPathDestPosition() const;

    uint16_t currentPathId() const { return currPathId; }
    void currentPathId(uint16_t id);
    bool currPathDoneOnServer() const { return pathDoneOnServer; }
    bool isMoving() const { return isLocalMoving; }

private:
    void InitializeMovementAlongPath();
    void HeadTo(TilePosition point);
    void AlignVisual();
    void FollowServerPath(TilePosition serverTile, const Path& wayPnts);
    void RestAt(TilePosition serverTile);
    bool TryWalkTo(TilePosition serverTile);

    ITraveller& ownTraveller;
    Path pathToDestination;
    int currentPathIndex = 0; // the point that it walks to
    float ownSpeed = 0;       // tiles per second
    engine::Vector2 heading{0, 0};
    uint16_t currPathId = 0;
    bool pathIdInited = false;
    bool pathDoneOnServer = true; // the server's traveller has come to rest since the path id was set
    uint32_t serverStamp = std::numeric_limits<uint32_t>::max();
    bool isLocalMoving = false;
};
