/*
 * Finds the ground height under a point from the depth samples of its tile, and sets points down
 * on it.
 */
#include "client/map/TerrainHeightUtils.h"

#include "client/map/GroundDepth.h"
#include "client/map/Nearly.h"
#include "client/map/TileQuery.h"
#include "client/map/WorldMap.h"

namespace Map
{

using engine::Vector2;
using engine::Vector3;

std::optional<float> TerrainHeightUtils::HeightAt(Vector3 position, const WorldMap& map)
{
    TilePosition tile = ToTile(position);
    // Asked before the floor, so a tile with even one unknown sample has no height, floor or not.
    if (TileQuery(*map.mapSource(), tile).hasUnknown())
        return std::nullopt;
    if (map.GetFloor(tile))
        return 0.f;
    return -GroundDepth(*map.mapSource(), tile).At(Vector2(position.x, position.z) - Vector2(tile));
}

TerrainHeightUtils::Attached TerrainHeightUtils::tryAttachToTerrainBottom(Vector3& wdPos, const WorldMap& worldMap)
{
    std::optional<float> height = HeightAt(wdPos, worldMap);
    if (!height)
        return Attached::Unknown;
    // A point that is near enough keeps its exact height, so repeated calls settle on Unchanged.
    if (IsNearly(*height, wdPos.y))
        return Attached::Unchanged;
    wdPos.y = *height;
    return Attached::Moved;
}

} // namespace Map
