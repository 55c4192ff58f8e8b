#include "client/map/GroundDepth.h"

#include "client/map/TileQuery.h"
#include "schema/Messages.h"

namespace Map
{

using engine::Vector2;
using engine::Vector3;
using engine::Vector4;

// The shaders of ground and water turn the share back into a depth: see GroundShader.cpp.
static constexpr float dryShare = -0.2f;
static float ShareOf(float depth)
{
    float below = depth - GroundDepth::waterLevel;
    return depth <= 0 ? dryShare : below <= 0 ? below : below / (1 + 2 * below);
}
static float DepthOf(float share)
{
    float below = share <= 0 ? share : share / std::max(1 - 2 * share, 0.01f);
    return std::max(below + GroundDepth::waterLevel, 0.f);
}

// Going by one sample alone: the bottom is a plane through it. Rivers and lakes without a depth of their own are as
// deep as most of them.
static float DepthBy(const TerrainSample& sample, Vector2 away)
{
    constexpr float usualDepth = 0.6f;
    if (sample.oceanDepth.w == 0)
        return TileQuery::IsAnyFreshWaterBiome(sample.biomeId) ? usualDepth : 0;
    Vector3 normal(sample.oceanDepth);
    return -normal.y * glm::dot(Vector3(away.x, -sample.oceanDepth.w, away.y), normal);
}

GroundDepth::GroundDepth(const IMapSource& map, TilePosition tile)
{
    IMapSource::TileSamples own = map.GetSamples(tile);
    for (int y = 0; y < 4; y++)
        for (int x = 0; x < 4; x++)
        {
            // Each control lies halfway between a corner of this tile and the centre of this or a neighbouring one.
            bool east = x >= 2, north = y >= 2;
            const TerrainSample& corner = own[north ? (east ? 2 : 1) : (east ? 3 : 4)];
            TilePosition step(x == 0 ? -1 : x == 3 ? 1 : 0, y == 0 ? -1 : y == 3 ? 1 : 0);
            TerrainSample centre = step == TilePosition(0, 0) ? own[0] : map.GetCenterSample(tile + step);
            if (centre.biomeId == BiomeId::unknown)
                centre = corner;
            Vector2 place = Vector2(x, y) * 0.5f - 0.75f, cornerPlace(east ? 0.5f : -0.5f, north ? 0.5f : -0.5f);
            controls[size_t(y)][x] =
                (ShareOf(DepthBy(corner, place - cornerPlace)) + ShareOf(DepthBy(centre, place - Vector2(step)))) / 2;
        }
}

// How much each of the four controls of a row counts: a quadratic B-spline.
static Vector4 Weights(float place)
{
    Vector4 away = glm::abs(place * 2 - Vector4(-1.5f, -0.5f, 0.5f, 1.5f));
    Vector4 wide = glm::max(1.5f - away, 0.f), narrow = glm::max(0.5f - away, 0.f);
    return 0.5f * wide * wide - 1.5f * narrow * narrow;
}

float GroundDepth::At(Vector2 place) const
{
    Vector4 across = Weights(place.x), along = Weights(place.y);
    float share = 0;
    for (int y = 0; y < 4; y++)
        share += along[y] * glm::dot(across, controls[size_t(y)]);
    return DepthOf(share);
}

bool GroundDepth::isLevel() const
{
    return std::ranges::all_of(controls, [&](Vector4 row) { return row == Vector4(controls[0][0]); });
}

static float Least(Vector4 row) { return std::min({row.x, row.y, row.z, row.w}); }
static float Most(Vector4 row) { return std::max({row.x, row.y, row.z, row.w}); }

bool GroundDepth::mayShowWater() const
{
    return std::ranges::any_of(controls, [](Vector4 row) { return Most(row) > 0; });
}

bool GroundDepth::hasShore() const
{
    return mayShowWater() && std::ranges::any_of(controls, [](Vector4 row) { return Least(row) < 0; });
}

} // namespace Map
