#include "client/map/TerrainHeightUtils.h"

#include "client/map/Nearly.h"
#include "client/map/TileQuery.h"
#include "client/map/WorldMap.h"
#include "client/map/view/MeshUtils.h"

namespace Map
{

using engine::Vector2;
using engine::Vector3;

// Where the five samples of a tile lie, from its centre.
static constexpr float half = 0.5f;
static const std::array<Vector2, 5> places{
    Vector2(0, 0), Vector2(-half, half), Vector2(half, half), Vector2(half, -half), Vector2(-half, -half)};

// The corners of the triangle around the point, one of four that meet in the centre.
static std::array<size_t, 3> TriangleAround(Vector2 point)
{
    bool southEast = point.x >= point.y;
    if (southEast)
        return point.x <= -point.y ? std::array<size_t, 3>{0, 4, 3} : std::array<size_t, 3>{0, 3, 2};
    return point.x >= -point.y ? std::array<size_t, 3>{0, 2, 1} : std::array<size_t, 3>{0, 1, 4};
}

// How deep the bottom is below the point when only this sample counts: the plane through the sample.
static float DepthBy(const TerrainSample& sample, Vector2 place, Vector2 point)
{
    Vector3 normal(sample.oceanDepth), foot(place.x, sample.oceanDepth.w, place.y), above(point.x, 0, point.y);
    return (above - normal * glm::dot(above - foot, normal)).y;
}

std::optional<float> TerrainHeightUtils::HeightAt(Vector3 position, const WorldMap& map)
{
    TilePosition tile = ToTile(position);
    TileQuery query(*map.mapSource(), tile);
    if (query.hasUnknown())
        return std::nullopt;
    bool isLevel = query.isUniformDepth() && IsNearly(query.samples()[0].oceanDepth.w, 0);
    if (isLevel || map.GetFloor(tile))
        return 0.f;

    Vector2 point = Vector2(position.x, position.z) - Vector2(tile);
    std::array<size_t, 3> corners = TriangleAround(point);
    auto flat = [](Vector2 place) { return Vector3(place, 0); };
    Vector3 weights = MeshUtils::Barycentric(
        flat(point), flat(places[corners[0]]), flat(places[corners[1]]), flat(places[corners[2]]));
    float depth = 0;
    for (int i = 0; i < 3; i++)
        depth += weights[i] * DepthBy(query.samples()[corners[i]], places[corners[i]], point);
    return -depth;
}

TerrainHeightUtils::Attached TerrainHeightUtils::tryAttachToTerrainBottom(Vector3& wdPos, const WorldMap& worldMap)
{
    std::optional<float> height = HeightAt(wdPos, worldMap);
    if (!height)
        return Attached::Unknown;
    if (IsNearly(*height, wdPos.y))
        return Attached::Unchanged;
    wdPos.y = *height;
    return Attached::Moved;
}

} // namespace Map
