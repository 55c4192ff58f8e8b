/*
 * Turns a map position into a drawn ground tile. Create samples the map through `query`, gathers
 * up to four biomes, takes a pooled or copied tile and gives it a shared mesh and material with
 * values of its own, from which the shader shapes and paints it. The members `query` and `biomes`
 * describe the tile being built, and the methods that work out its values read them, so they must
 * be filled first. Recycle puts a tile back for a later Create.
 */
#include "client/map/view/GroundTileCreator.h"

#include "client/core/settings/GlobalSettingsManager.h"
#include "client/map/BiomeUtils.h"
#include "client/map/GroundDepth.h"
#include "client/map/view/BiomeTextureInfo.h"
#include "client/map/view/GroundMaterials.h"
#include "engine/base/Log.h"
#include "engine/scene/Runtime.h"
#include "schema/Messages.h"

using engine::Color;
using engine::ShaderValues;
using engine::Vector4;
using Map::BiomeId;
using Map::BiomeUtils;
using Map::TileQuery;

// The shader sinks the ground by up to 6 units.
static const engine::Box cullSafeBounds{{-0.5f, -6, -0.5f}, {0.5f, 0, 0.5f}};

// The mesh is flat and only the shader lowers it. Bounds taken from the vertices would miss the
// sunken part, and a tile could be culled while its bottom is still in view.
static std::shared_ptr<engine::Mesh> Sinking(std::shared_ptr<engine::Mesh> mesh)
{
    mesh->fixedBounds = cullSafeBounds;
    return mesh;
}

GroundTileCreator::GroundTileCreator(
    engine::SceneObject* ground, engine::SceneObject* ocean, engine::SceneObject* simple)
    : templates{ground, ocean, simple}
{
    biomes.reserve(4);
}

void GroundTileCreator::simpleWater(bool plain)
{
    // Swaps the shared material's shader only on a real change.
    if (std::exchange(plainWater, plain) != plain)
        GroundMaterials::Refraction(!plain);
}

GroundTile& GroundTileCreator::Create(engine::SceneObject& parent, const Map::IMapSource& map, TilePosition position)
{
    // Without a template for simple tiles, full ones are built even in simple mode.
    if (simpleMode && templates[Simple])
        return CreateSimpleTile(parent, map, position);

    query.Init(map, position);
    auto distinct = query.biomes().first(std::min<size_t>(query.biomes().size(), 4));
    biomes.assign(distinct.begin(), distinct.end());

    const Map::GroundDepth depth(map, position);
    bool hasSurface = query.hasAnyWater() || query.hasEmpty() || depth.mayShowWater();

    WaterTile::defaultMesh = WaterSurfaceMesh();
    GroundTile& tile = Take(hasSurface ? Water : Land, parent, position);
    tile.biomeId = query.isUniformBiome() && query.isUniformDepth() ? int(biomes[0]) : GroundTile::mixedBiomes;
    tile.hasUnknown = query.hasUnknown();
    tile.biomeRenderer->mesh(MeshFor(query, depth));
    tile.biomeRenderer->material(biomes.size() == 1 ? GroundMaterials::Ground() : GroundMaterials::BlendedGround());
    tile.biomeRenderer->values(GroundValues(depth, position));
    if (engine::MeshRenderer* water = tile.waterRenderer())
    {
        water->material(GroundMaterials::Water());
        water->values(WaterValues(depth));
    }
    return tile;
}

GroundTile& GroundTileCreator::CreateSimpleTile(
    engine::SceneObject& parent, const Map::IMapSource& map, TilePosition position)
{
    GroundTile& tile = Take(Simple, parent, position);
    // One sample stands for the whole tile, so in this mode borders between biomes run along the
    // tiles' edges.
    BiomeId biome = TileQuery::BiomeAtCenter(position, map);
    tile.biomeId = int(biome);
    tile.hasUnknown = biome == BiomeId::unknown;
    tile.biomeRenderer->mesh(DefaultQuad());
    tile.biomeRenderer->material(GroundMaterials::Simple());
    ShaderValues values;
    values.Set("_BaseColor", GetColorForBiome(biome));
    tile.biomeRenderer->values(std::move(values));
    return tile;
}

// A tile from the pool still carries what it last showed, so the caller sets biome, unknown flag,
// mesh, material and values anew. Entries whose tile is gone are dropped on the way; when no live
// one is left, the template is copied.
GroundTile& GroundTileCreator::Take(Kind kind, engine::SceneObject& parent, TilePosition position)
{
    GroundTile* tile = nullptr;
    while (!tile && !free[kind].empty())
    {
        tile = free[kind].back().get(); // none when its scene has gone
        free[kind].pop_back();
    }
    if (!tile)
    {
        tile = engine::Copy(*templates[kind], &parent).Get<GroundTile>();
        tile->kind = kind;
    }
    tile->object().SetParent(&parent, engine::Placement::KeepLocal);
    tile->object().position({position.x, 0, position.y});
    tile->object().active(true);
    return *tile;
}

void GroundTileCreator::Recycle(GroundTile& tile)
{
    tile.object().active(false);
    // `kind` leads back to the list of its template. A tile must not be recycled twice in a row,
    // or Take would hand it out for two places.
    free[size_t(tile.kind)].push_back(&tile);
}

// The shader knows four biomes a tile. A fifth one looks like its nearest relative among them.
size_t GroundTileCreator::IndexOf(BiomeId biome)
{
    auto place = biomes.end();
    BiomeUtils::Nearest(biome,
        [&](BiomeId near)
        {
            place = std::ranges::find(biomes, near);
            return place != biomes.end();
        });
    // With no relative among them the first biome stands in, so the index always fits the weights.
    return place == biomes.end() ? 0 : size_t(place - biomes.begin());
}

static void SetDepths(ShaderValues& values, const Map::GroundDepth& depth)
{
    for (size_t i = 0; i < depth.rows().size(); i++)
        values.Set(fmt::format("_depths{}", i), depth.rows()[i]);
}

ShaderValues GroundTileCreator::GroundValues(const Map::GroundDepth& depth, TilePosition position)
{
    ShaderValues values;
    for (size_t i = 0; i < query.samples().size(); i++)
    {
        Vector4 weight(0);
        // With the biomes savanna and river, a river sample gets (0, 1, 0, 0), which the shader
        // reads as index 1.
        weight[int(IndexOf(query.samples()[i].biomeId))] = 1;
        values.Set(fmt::format("_weights{}", i), weight);
    }
    Vector4 seeds(0), falls(0);
    for (size_t k = 0; k < biomes.size(); k++)
    {
        values.Set(fmt::format("_texRange{}", k), CalculateTextureRange(position, biomes[k]));
        // Depends on the biome and not on its slot, so a border frays on without a break into the
        // next tile, where the same biome may have another slot.
        seeds[int(k)] = 23.f * float(biomes[k]);
        falls[int(k)] = GetBiomeDepth(biomes[k]);
    }
    SetDepths(values, depth);
    values.Set("_diffseed", seeds);
    values.Set("_texFalls", falls);
    values.Set("_biomeNum", int(biomes.size()));
    return values;
}

ShaderValues GroundTileCreator::WaterValues(const Map::GroundDepth& depth) const
{
    ShaderValues values;
    SetDepths(values, depth);
    for (size_t i = 0; i < query.samples().size(); i++)
        values.Set(fmt::format("_FlowVector{}", i), query.samples()[i].flowVector);
    return values;
}

Vector4 GroundTileCreator::CalculateTextureRange(TilePosition tile, BiomeId biome)
{
    const BiomeTextureInfo& info = BiomeTextureInfo::Get();
    float tiles = float(info.tilesPerDim);
    const std::string* picture = info.PictureOf(biome);
    if (!picture && biome != BiomeId::unknown && biome != BiomeId::empty)
        engine::Log::Error("Encounter unknown biome id: {}", zell::data::EnumNameBiomeId(biome));
    // With 4 tiles to a picture, tile x = 5 covers 1.25 to 1.5 and tile 6 goes on from there; the
    // texture repeats, so only the fraction counts. Layer -1 makes the shader paint a plain sea
    // colour.
    return {float(tile.x) / tiles, float(tile.y) / tiles, 1 / tiles,
        picture ? float(GroundMaterials::LayerOf(*picture)) : -1.f};
}

float GroundTileCreator::GetBiomeDepth(BiomeId biome)
{
    // The ground shader tests only for values above 0, which mark the bed of a river or lake;
    // ocean and land are alike to it.
    return TileQuery::IsAnyFreshWaterBiome(biome) ? 0.6f : TileQuery::IsOceanBiome(biome) ? -1.f : 0.f;
}

Color GroundTileCreator::GetColorForBiome(BiomeId biome)
{
    // Variants share the colour of their root; a root that isn't listed shows up in magenta.
    switch (BiomeUtils::getSuperBiome(biome, BiomeUtils::Ancestor::Root))
    {
        case BiomeId::empty: return {0, 0, 0};
        case BiomeId::savanna: return {0.8f, 0.525f, 0.263f};
        case BiomeId::jungle: return {0.223f, 0.463f, 0};
        case BiomeId::ocean: return {0, 0.416f, 0.647f};
        case BiomeId::lake:
        case BiomeId::river: return {0, 0, 1};
        case BiomeId::gateroom: return {0.5f, 0.5f, 0.5f};
        case BiomeId::desert: return {0.93f, 0.79f, 0.52f};
        case BiomeId::rockyland:
        case BiomeId::offshorerock: return {0.62f, 0.6f, 0.57f};
        case BiomeId::pineforest: return {0.4f, 0.45f, 0.25f};
        case BiomeId::snow: return {0.95f, 0.97f, 1};
        default: return {1, 0, 1};
    }
}

// --- Meshes

int GroundTileCreator::Quality() { return std::clamp(GlobalSettingsManager::Current().meshQualityLevel(), 0, 2); }

// Tiles share these meshes, as the relief comes from the shader's values. A level tile of one
// biome needs a single quad, other tiles without a shore get subdivided edges, and a shore takes
// the slope mesh, with 6 divisions at quality 1.
GroundTileCreator::Mesh GroundTileCreator::MeshFor(const TileQuery& tile, const Map::GroundDepth& depth)
{
    if (tile.isUniformBiome() && depth.isLevel())
        return DefaultQuad();
    if (!depth.hasShore())
    {
        constexpr glm::ivec2 segmentsAndEdges[] = {{2, 1}, {3, 6}, {4, 12}};
        auto [segments, edges] = std::pair(segmentsAndEdges[Quality()].x, segmentsAndEdges[Quality()].y);
        if (!seaFloorMesh)
            seaFloorMesh = Sinking(MeshUtils::CreateMeshWitSubdividedEdges(segments, edges));
        return seaFloorMesh;
    }
    constexpr int divisions[] = {1, 6, 12};
    // Kept by divisions, so each quality has a slope mesh of its own.
    Mesh& slope = slopeMeshes[divisions[Quality()]];
    if (!slope)
        slope = Sinking(MeshUtils::GenerateSymmetricMesh(divisions[Quality()]));
    return slope;
}

const GroundTileCreator::Mesh& GroundTileCreator::DefaultQuad()
{
    static const Mesh quad = Sinking(MeshUtils::GenerateQuadMesh({1, 1}));
    return quad;
}

const GroundTileCreator::Mesh& GroundTileCreator::WaterSurfaceMesh()
{
    // All three are built on the first call; a change of quality then just picks another.
    static const Mesh surfaces[] = {
        MeshUtils::GenerateQuadMesh({1, 1}), MeshUtils::GenerateQuadMesh({2, 2}), MeshUtils::GenerateQuadMesh({4, 4})};
    return surfaces[Quality()];
}
