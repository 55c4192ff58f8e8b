/*
 * Works out the ground from fixed formulas alone, so a point gives the same answer every time.
 * Random feeds Hills, Hills roughens Height, and At turns height, lake and river into a biome with
 * a depth of water. CanWalk and CanSwim then judge by that depth.
 */
#include "practice/Island.h"

namespace practice
{

using engine::Vector2;
using engine::Vector4;
using zell::data::BiomeId;

static constexpr Vector2 lakeCentre{-14, 12};
static constexpr float lakeRadius = 9;

static float Random(int x, int y)
{
    uint32_t mixed = uint32_t(x) * 374761393u + uint32_t(y) * 668265263u;
    mixed = (mixed ^ (mixed >> 13)) * 1274126177u;
    return float((mixed ^ (mixed >> 16)) & 0xFFFF) / 65535.0f;
}

// Smooth hills and dales between 0 and 1, of about this size.
static float Hills(Vector2 point, float size)
{
    point /= size;
    // Floor, unlike a cast, keeps part between 0 and 1 for negative points too: -0.25 lies in cell
    // -1 at 0.75.
    Vector2 corner = glm::floor(point), part = glm::smoothstep(Vector2(0), Vector2(1), point - corner);
    int x = int(corner.x), y = int(corner.y);
    return glm::mix(glm::mix(Random(x, y), Random(x + 1, y), part.x),
        glm::mix(Random(x, y + 1), Random(x + 1, y + 1), part.x), part.y);
}

// Above 0 is land.
static float Height(Vector2 point)
{
    float distance = glm::length(point) / Island::radius;
    // Hills add or take at most 0.35, so the centre is at least 0.5 and a point at the full radius
    // at most -0.1, which is sea.
    return 0.85f - 1.3f * distance * distance + 0.5f * (Hills(point, 17) - 0.5f) + 0.2f * (Hills(point, 7) - 0.5f);
}

// The river leaves the lake to the south and winds to the sea.
static float RiverX(float y) { return lakeCentre.x + 5 * std::sin((y - lakeCentre.y) / 8); }

static zell::terrain::SampleValue Sample(BiomeId biome, float depth = 0, Vector2 flow = {0, 0})
{
    return {biome, {0, 1, 0, depth}, {flow.x, 0, flow.y, 0}};
}

// The first match wins: the sea cuts off lake and river, and both cut through the beach.
zell::terrain::SampleValue Island::At(Vector2 point)
{
    float height = Height(point);
    if (height < 0)
    {
        float depth = std::min(-height * 14, 6.0f);
        return Sample(depth > 3 ? BiomeId::ocean_deep : BiomeId::ocean_shallow, depth);
    }
    float fromLake = glm::distance(point, lakeCentre) - lakeRadius - 3 * (Hills(point, 5) - 0.5f);
    if (fromLake < 0)
        return Sample(BiomeId::lake, std::min(-fromLake * 0.4f, 0.6f));
    if (point.y < lakeCentre.y && std::abs(point.x - RiverX(point.y)) < 1.3f)
        return Sample(BiomeId::river, 0.3f, glm::normalize(Vector2(RiverX(point.y - 1) - RiverX(point.y), -1)));
    if (height < 0.08f)
        return Sample(BiomeId::ocean_shore);
    if (Hills(point + 100.0f, 23) > 0.72f)
        return Sample(BiomeId::rockyland);
    return Sample(Hills(point, 19) > 0.5f ? BiomeId::jungle : BiomeId::savanna);
}

bool Island::CanWalk(TilePosition tile)
{
    auto ground = At(Vector2(tile));
    return ground.biome_id() != BiomeId::lake && ground.ocean_depth().w() < 0.5f; // the river can be waded
}

// Outside the lake, water between 0.25 and 0.5 deep, such as the river at 0.3, can be both walked
// and swum.
bool Island::CanSwim(TilePosition tile) { return At(Vector2(tile)).ocean_depth().w() > 0.25f; }

float Island::Growth(TilePosition tile, size_t plant)
{
    // The offset gives each plant its own pattern of groves.
    float soil = Hills(Vector2(tile) + 37.0f * float(plant + 1), 6);
    return 0.3f + 2.3f * glm::smoothstep(0.45f, 0.8f, soil);
}

} // namespace practice
