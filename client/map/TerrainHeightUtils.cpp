#include "client/map/TerrainHeightUtils.h"

#include "client/map/Nearly.h"
#include "client/map/TileQuery.h"
#include "client/map/WorldMap.h"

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

static Vector3 BarycentricWeights(Vector2 point, Vector2 a, Vector2 b, Vector2 c)
{
    Vector2 toB = b - a, toC = c - a, toPoint = point - a;
    float bb = glm::dot(toB, toB), bc = glm::dot(toB, toC), cc = glm::dot(toC, toC);
    float pb = glm::dot(toPoint, toB), pc = glm::dot(toPoint, toC);
    float area = bb * cc - bc * bc;
    float v = (cc * pb - bc * pc) / area, w = (bb * pc - bc * pb) / area;
    return {1 - v - w, v, w};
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
    Vector3 weights = BarycentricWeights(point, places[corners[0]], places[corners[1]], places[corners[2]]);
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
