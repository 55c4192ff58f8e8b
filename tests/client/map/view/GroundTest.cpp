/*
 * Checks how ground is cut into meshes, dressed for the shader and kept built around the camera.
 * The mesh tests call the generators directly and check winding and area. The tile tests hand
 * made-up samples to a GroundTileCreator and read back the shader values it left on the tile. The
 * viewer tests drive a WorldViewer by moving a target and running frames, since the camera and its
 * tiles follow during frames and not at the call. A last test joins the tiles of a room into one
 * mesh.
 */
#include "client/map/RegisterMap.h"
#include "client/map/view/RoomInstanceVisualizer.h"
#include "client/map/view/WorldViewer.h"
#include "engine/base/Log.h"
#include "engine/content/Resources.h"
#include "engine/content/Templates.h"
#include "engine/draw/RegisterDraw.h"
#include "engine/scene/Runtime.h"
#include "schema/Messages.h"

#include <gtest/gtest.h>

using engine::ShaderValues;
using engine::Vector3;
using engine::Vector4;
using enum zell::data::BiomeId;
using Map::TerrainSample;

namespace
{

using Indices = std::vector<uint32_t>;

// Members are built in the order they are declared, so the runtime exists before the initializer
// of map creates a scene object. The constructor then registers the component types before any
// test asks the templates for a prefab.
struct Ground : testing::Test
{
    engine::Runtime runtime;
    engine::Resources resources;
    engine::Templates templates;
    WorldMap& map = engine::NewObject("map").Add<WorldMap>();

    Ground()
    {
        engine::RegisterDraw();
        RegisterMap();
        resources.AddFolder("content");
        map.gotAnyUpdate = true;
    }
    std::unique_ptr<GroundTileCreator> MakeCreator()
    {
        return std::make_unique<GroundTileCreator>(templates.Get("GroundTilePrefab"), templates.Get("WaterTilePrefab"),
            templates.Get("SimpleGroundTilePrefab"));
    }
};

// Answers alike for every tile. Entry 0 serves as the centre, so the first biome written into
// samples is also what GetBiomeAt reports.
struct Samples : Map::IMapSource
{
    TileSamples samples;
    TileSamples GetSamples(TilePosition) const override { return samples; }
    TerrainSample GetCenterSample(TilePosition) const override { return samples[0]; }
    Map::BiomeId GetBiomeAt(Vector3) const override { return samples[0].biomeId; }
};

struct Target : engine::Component, virtual ITrackTarget
{
    Vector3 trackPosition() const override { return object().worldPosition(); }
    Vector3 feetPosition() const override { return object().worldPosition(); }
};

} // namespace

TEST(MeshUtils, TilesAreCutSoThatNeighboursMeet)
{
    // Four corners and two triangles, which share the diagonal from 0 to 3.
    EXPECT_EQ(MeshUtils::GenerateQuadMesh({1, 1})->parts[0].indices, (Indices{0, 2, 3, 3, 1, 0}));
    // A size of zero in one direction gives a mesh without vertices, not an error.
    EXPECT_TRUE(MeshUtils::GenerateQuadMesh({0, 3})->vertices.empty());
    // Vertex 4 is in all four triangles, so a single division is a fan around the middle and not
    // two halves along one diagonal.
    EXPECT_EQ(MeshUtils::GenerateSymmetricMesh(1)->parts[0].indices, (Indices{0, 1, 4, 4, 1, 2, 4, 2, 3, 0, 4, 3}));
    // Six divisions need 7 points a side, and 7 * 7 = 49. A division into 3 is refused below.
    EXPECT_EQ(MeshUtils::GenerateSymmetricMesh(6)->vertices.size(), 49);
    EXPECT_THROW(MeshUtils::GenerateSymmetricMesh(3), std::invalid_argument);
    EXPECT_EQ(
        MeshUtils::CreateMeshWitSubdividedEdges(2, 1)->parts[0].indices, (Indices{4, 0, 1, 4, 1, 2, 4, 2, 3, 4, 3, 0}));

    // Each mesh covers its tile once, without gaps, seen from above.
    for (auto& mesh :
        {MeshUtils::GenerateQuadMesh({2, 2}), MeshUtils::GenerateSymmetricMesh(1), MeshUtils::GenerateSymmetricMesh(12),
            MeshUtils::CreateMeshWitSubdividedEdges(3, 6), MeshUtils::CreateMeshWitSubdividedEdges(4, 12)})
    {
        float area = 0;
        auto& indices = mesh->parts[0].indices;
        for (size_t i = 0; i < indices.size(); i += 3)
        {
            Vector3 a = mesh->vertices[indices[i]].position;
            // The cross product is twice as long as the triangle is large. In a flat mesh it
            // points straight up when the corners are wound to be seen from above, so half its y
            // is the area.
            Vector3 normal =
                glm::cross(mesh->vertices[indices[i + 1]].position - a, mesh->vertices[indices[i + 2]].position - a);
            // A flipped triangle gives a negative value and a collapsed one zero, so both fail
            // here even if the sum happens to be right.
            EXPECT_GT(normal.y, 0) << mesh->name;
            area += normal.y / 2;
        }
        EXPECT_NEAR(area, 1, 1e-4f) << mesh->name;
    }
}

TEST_F(Ground, TilesTellTheShaderWhatToBlend)
{
    auto creator = MakeCreator();
    auto& parent = engine::NewObject("Biomes");
    // Hides the fixture's map of the same name, so the creator reads these samples and not the
    // world map.
    Samples map;
    map.samples = {{{savanna}, {jungle}, {savanna}, {lake}, {jungle}}};
    GroundTile& mixed = creator->Create(parent, map, {6, -2});
    const ShaderValues& values = mixed.biomeRenderer->values();
    // Each biome gets a channel when it first appears: savanna x, jungle y, lake z. The third
    // sample is savanna again and returns to x, which leaves three biomes for five samples.
    const Vector4 weights[] = {{1, 0, 0, 0}, {0, 1, 0, 0}, {1, 0, 0, 0}, {0, 0, 1, 0}, {0, 1, 0, 0}};
    for (int i = 0; i < 5; i++)
        EXPECT_EQ(values.Get<Vector4>(fmt::format("_weights{}", i)), weights[i]) << i;
    EXPECT_EQ(values.Get<int>("_biomeNum"), 3);
    EXPECT_EQ(values.Get<Vector4>("_diffseed"), Vector4(46, 138, 184, 0));
    EXPECT_EQ(values.Get<Vector4>("_texFalls"), Vector4(0, 0, 0.6f, 0));
    EXPECT_EQ(values.Get<Vector4>("_texRange0"), Vector4(1.5f, -0.5f, 0.25f, 0));
    EXPECT_TRUE(mixed.waterRenderer());
    EXPECT_EQ(mixed.biomeRenderer->mesh()->vertices.size(), 49); // of a slope

    // Five biomes: the fifth looks like its relative.
    map.samples = {{{savanna}, {jungle}, {snow}, {desert}, {savanna_dry_grassy}}};
    GroundTile& crowded = creator->Create(parent, map, {0, 0});
    // Savanna, jungle, snow and desert have used up the four channels, so savanna_dry_grassy is
    // drawn with the weights of savanna, the first.
    EXPECT_EQ(crowded.biomeRenderer->values().Get<Vector4>("_weights4"), Vector4(1, 0, 0, 0));
    EXPECT_FALSE(crowded.waterRenderer());

    // A tile that was given back is used again.
    creator->Recycle(crowded);
    // With five equal samples there is nothing to blend: one biome is counted and the tile gets by
    // with the four corners of a single quad.
    map.samples.fill({savanna});
    GroundTile& plain = creator->Create(parent, map, {1, 0});
    // Compares addresses: crowded and plain are now the same object, so crowded must not be read
    // as the old tile any more.
    EXPECT_EQ(&plain, &crowded);
    EXPECT_EQ(plain.biomeRenderer->values().Get<int>("_biomeNum"), 1);
    EXPECT_EQ(plain.biomeRenderer->mesh()->vertices.size(), 4);
}

TEST_F(Ground, TheViewerFollowsAndKeepsWhatIsSeenBuilt)
{
    // Ten by ten blocks of 8 by 8 tiles cover -40 to 39 both ways. The list with one sample stands
    // for a whole block.
    for (int y = -40; y < 40; y += 8)
        for (int x = -40; x < 40; x += 8)
            map.UpdateTerrainSamples({x, y}, {8, 8}, std::vector<TerrainSample>{{savanna}}, std::vector<uint8_t>(128));
    auto& viewer = *engine::Copy(*templates.Get("WorldViewer")).Get<WorldViewer>();
    viewer.SetWorldMap(map);
    viewer.SetTileCreator(MakeCreator());
    viewer.cameraFollowSpeed = 0;
    auto& target = engine::NewObject("target").Add<Target>();
    viewer.SetTrackTarget(&target);
    std::vector<TilePosition> centers;
    auto connection = viewer.centerTileChangedEvent.Add([&](TilePosition tile) { centers.push_back(tile); });

    target.object().position({3, 0, 5});
    runtime.Frame(0.1);
    runtime.Frame(0.1);
    // The z of the world is the y of a tile: (3, 0, 5) lies on tile (3, 5).
    EXPECT_EQ(viewer.centerTile(), TilePosition(3, 5));
    EXPECT_EQ(viewer.targetTile(), TilePosition(3, 5));
    Vector3 middle = viewer.ScreenToWorld({640, 360});
    EXPECT_NEAR(glm::distance(middle, Vector3(3, 0, 5)), 0, 1e-2f);
    // Viewport coordinates run from 0 to 1, so these are the corners of the picture. The tile
    // under each must count as visible, or ground would be missing at the edges.
    for (engine::Vector2 corner : {engine::Vector2(0, 0), {0, 1}, {1, 0}, {1, 1}})
        EXPECT_TRUE(viewer.isTileVisible(ToTile(viewer.ViewportToWorld(corner)))) << corner.x << corner.y;

    // Walking on keeps the number of tiles, and objects are used again.
    int tiles = viewer.builtTiles();
    int64_t objects = 0;
    for (int step = 0; step < 12; step++)
    {
        // As 4 and 3 have no common factor, the twelve steps visit twelve different tiles, x from
        // 3 to 6 and z from 5 to 7.
        target.object().position({3 + step % 4, 0, 5 + step % 3});
        runtime.Frame(0.1);
        // The first six steps may still create objects. From here on the number has to stand
        // still, which it does only if tiles that drop out of view are used for those that come
        // in.
        if (step == 5)
            objects = runtime.liveObjects();
    }
    EXPECT_EQ(runtime.liveObjects(), objects);
    EXPECT_NEAR(viewer.builtTiles(), tiles, tiles / 8);

    // New ground shows at once.
    map.UpdateTerrainSamples({0, 0}, {8, 8}, std::vector<TerrainSample>{{snow}}, std::vector<uint8_t>(128));
    std::map<int, int> built; // by biome
    runtime.sceneRoot().ForEach<GroundTile>(engine::Inactive::Leave, [&](GroundTile& tile) { built[tile.biomeId]++; });
    int expected = 0;
    // The new block covers 0 to 7, but row and column 0 are left out, so at most 49 tiles are
    // expected to be pure snow.
    for (int y = 1; y < 8; y++) // the others share samples with the savanna around
        for (int x = 1; x < 8; x++)
            expected += viewer.isTileVisible({x, y});
    // Keeps the next comparison from passing with hardly any snow in view.
    EXPECT_GT(expected, 10);
    EXPECT_EQ(built[int(snow)], expected);
    viewer.Clear();
    EXPECT_EQ(viewer.builtTiles(), 0);
}

TEST_F(Ground, ZoomSpringsBack)
{
    auto& viewer = *engine::Copy(*templates.Get("WorldViewer")).Get<WorldViewer>();
    runtime.Frame(0.1);
    // Far too large a zoom stops at 11.55, which is 5 percent above 11. The two frames afterwards
    // bring it back to 11 exactly.
    viewer.ChangeZoom(100);
    EXPECT_FLOAT_EQ(viewer.cameraAspectToSizeScaler(), 11.55f);
    runtime.Frame(0.2);
    runtime.Frame(0.2);
    EXPECT_FLOAT_EQ(viewer.cameraAspectToSizeScaler(), 11);
    engine::LogCapture log;
    // A second viewer is reported in the log, and the first one stays current.
    engine::Copy(viewer);
    EXPECT_TRUE(log.Has("There are multiple instances of WorldViewer active at the same time"));
    EXPECT_EQ(WorldViewer::CurrentOrNone(), &viewer);
}

TEST(Room, NeighbouringTilesShareCorners)
{
    // The two lowest bits are two tiles side by side in x. Two quads would have 8 corners, but 2
    // are shared, which leaves 6, while the four triangles still need 12 indices. Tiles are
    // centred on whole numbers, so tile 0 begins at -0.5 and tile 1 ends at 1.5.
    Map::RoomInstance room;
    room.shapeBits = {0b11}; // all others are missing, which means clear
    auto mesh = RoomInstanceVisualizer::MakeMesh(room);
    EXPECT_EQ(mesh->vertices.size(), 6);
    EXPECT_EQ(mesh->parts[0].indices.size(), 12);
    EXPECT_EQ(mesh->bounds(), (engine::Box{{-0.5f, 0, -0.5f}, {1.5f, 0, 0.5f}}));
}
