/*
 * Generates islands from many seeds and checks the rules that later stages rely on, not particular
 * shapes. Height settings become a graph of nodes and half edges, the graph gets land, lakes and
 * rivers in that order, and a mesh is made from it and then cut finer along its borders. The
 * helpers check the mesh both before and after the cutting, as that must neither open gaps nor
 * break the links between neighbours. Other tests cover the falloff and noise below the graph, and
 * settings that can't give an island.
 */
#include "client/workshop/island/HeightMapGenerator.h"
#include "client/workshop/island/IslandGenerator.h"
#include "client/workshop/island/MeshGenerator.h"
#include "client/workshop/island/MeshTessellator.h"
#include "engine/base/Log.h"
#include "schema/Messages.h"

#include <gtest/gtest.h>

using engine::Vector3;
using HalfEdge = MapGraph::MapNodeHalfEdge;
using MapNodeType = MapGraph::MapNodeType;

namespace
{

HeightMapSettings SettingsFor(int seed)
{
    HeightMapSettings settings;
    settings.useFalloff = true;
    settings.falloffType = HeightMapSettings::FalloffType::Circle;
    settings.falloffCurve = "0 0, 0.5 0.2, 1 1.2";
    settings.heightMultiplier = 30;
    settings.heightCurve = "0 0.3, 1 1";
    settings.noiseSettings.scale = 30;
    settings.noiseSettings.seed = seed;
    return settings;
}

struct Island
{
    // Must stay above graph: members are initialised in the order of declaration, and making the
    // graph draws from it.
    Random random{99};
    MapGraph graph;
    explicit Island(int seed) : graph(IslandGenerator::MakeGraph(SettingsFor(seed), random)) {}
};

// The area as seen from above, with height left out and a sign for the winding. Corners at (x, z)
// = (0, 0), (0, 1), (1, 0) give a = (0, 1) and b = (1, 0), so (1 * 1 - 0 * 0) / 2 = 0.5. The
// reverse order gives -0.5.
float AreaOf(const DesignMesh& mesh, const DesignMesh::Triangle& triangle)
{
    auto at = [&](int corner) { return mesh.vertices[size_t(triangle.indices[corner])].pos; };
    Vector3 a = at(1) - at(0), b = at(2) - at(0);
    return (a.z * b.x - a.x * b.z) / 2;
}

// The triangles cover the whole map once.
void ExpectToCoverTheMap(const DesignMesh& mesh)
{
    // The sum alone could hide an overlap that a flipped triangle cancels out, so each one is also
    // checked for its sign.
    double area = 0;
    for (const DesignMesh::Triangle& triangle : mesh.triangles)
    {
        for (int i = 0; i < 3; i++)
            ASSERT_LT(size_t(triangle.indices[i]), mesh.vertices.size());
        ASSERT_GT(AreaOf(mesh, triangle), -0.05f); // on a steep slope it may stand upright
        area += AreaOf(mesh, triangle);
    }
    EXPECT_NEAR(area, 100 * 100, 0.1);
}

void ExpectPairs(const DesignMesh& mesh)
{
    for (int i = 0; i < int(mesh.triangles.size()); i++)
    {
        const DesignMesh::Triangle& triangle = mesh.triangles[size_t(i)];
        // A negative number marks a side without a neighbour.
        if (triangle.opposite < 0)
            continue;
        const DesignMesh::Triangle& other = mesh.triangles[size_t(triangle.opposite)];
        // The two sides may use separate vertices for the same corner, so the unique ids are
        // compared and not the indices.
        auto id = [&](int vertex) { return mesh.vUniqueIds[size_t(vertex)]; };
        ASSERT_EQ(other.opposite, i);
        // The shared side runs from y to z in one triangle and from z to y in the other, as both
        // wind the same way.
        ASSERT_EQ(id(triangle.indices.y), id(other.indices.z));
        ASSERT_EQ(id(triangle.indices.z), id(other.indices.y));
    }
}

} // namespace

TEST(HeightMap, FallsOffTowardsTheSides)
{
    EXPECT_EQ(FalloffGenerator::Evaluate(0), 0);
    EXPECT_NEAR(FalloffGenerator::Evaluate(0.5f), 0.0858f, 0.001f);
    HeightMap square = FalloffGenerator::GenerateFalloffMap(10, FalloffGenerator::Type::Square, {});
    EXPECT_EQ(square.At(0, 7), 1);
    EXPECT_EQ(square.At(7, 0), 1);
    EXPECT_EQ(square.At(5, 5), 0);
    HeightMap circle = FalloffGenerator::GenerateFalloffMap(10, FalloffGenerator::Type::Circle, "0 0, 1 2");
    EXPECT_EQ(circle.At(5, 5), 0);
    // A corner is farther out than the middle of a side, but the curve ends at 1 and keeps its
    // last value of 2 from there on.
    EXPECT_EQ(circle.At(0, 0), 2);

    Noise::Settings settings;
    HeightMap noise = Noise::GenerateNoiseMap(40, 30, settings, {0, 0});
    EXPECT_EQ(noise.minValue(), 0);
    EXPECT_EQ(noise.maxValue(), 1);
    settings.octaves = 0;
    // Without octaves all heights are equal and there is no range to stretch. The map has to come
    // out as 0, not as a division by nothing.
    EXPECT_EQ(Noise::GenerateNoiseMap(4, 4, settings, {0, 0}).maxValue(), 0);
}

TEST(MapGraph, EachInnerSideHasItsOpposite)
{
    Island island(1);
    // Compares exactly, so points on the rim must lie on 0 or 100 without rounding errors.
    auto isOnSide = [](Vector3 a, Vector3 b)
    { return (a.x == b.x && (a.x == 0 || a.x == 100)) || (a.z == b.z && (a.z == 0 || a.z == 100)); };
    std::set<int> ids;
    for (const MapGraph::MapPoint* point : island.graph.points)
    {
        EXPECT_TRUE(ids.insert(point->id).second);
        for (const HalfEdge* edge : point->GetEdges())
            ASSERT_EQ(&edge->start(), point);
    }
    for (const HalfEdge* edge : island.graph.edges)
    {
        ASSERT_EQ(edge->next->previous, edge);
        Vector3 from = edge->start().position, to = edge->destination->position;
        // Holds both ways: a missing neighbour inside the map is as wrong as one beyond its rim.
        ASSERT_EQ(edge->opposite == nullptr, isOnSide(from, to));
        if (!edge->opposite)
            continue;
        ASSERT_EQ(edge->opposite->opposite, edge);
        ASSERT_EQ(edge->opposite->destination, &edge->start());
        ASSERT_NE(edge->opposite->node, edge->node);
    }
    for (const MapGraph::MapNode& node : island.graph.nodes)
        ASSERT_GE(node.GetEdges().size(), 3);
}

TEST(IslandGenerator, MakesSoundLandOfAnyNoise)
{
    engine::LogCapture log;
    for (int seed = 0; seed < 20; seed++)
    {
        SCOPED_TRACE(seed);
        Island island(seed);
        MapGraph& graph = island.graph;
        // This has to come first: lakes and rivers are placed according to which nodes are land
        // and which are sea.
        ASSERT_TRUE(IslandGenerator::SplitLandFromOcean(graph, MapNodeType::Desert, MapNodeType::Jungle));
        IslandGenerator::SeedLakes(graph, island.random);
        IslandGenerator::CreateRivers(graph, 10);

        for (const MapGraph::MapNode& node : graph.nodes)
        {
            // A negative island number and the type Ocean go together, so either one can be asked
            // for.
            EXPECT_EQ(node.islandId < 0, node.nodeType == MapNodeType::Ocean);
            for (const MapGraph::MapNode* neighbor : node.GetNeighborNodes())
            {
                EXPECT_FALSE(node.nodeType == MapNodeType::Lake && neighbor->nodeType == MapNodeType::Ocean);
                // Two land nodes that touch belong to the same island.
                EXPECT_TRUE(node.islandId < 0 || neighbor->islandId < 0 || node.islandId == neighbor->islandId);
            }
        }
        for (const HalfEdge* edge : graph.edges)
            if (edge->water)
            {
                EXPECT_LE(edge->destination->position.y, edge->start().position.y);
                auto isWater = [](const MapGraph::MapNode* node)
                { return node->nodeType == MapNodeType::Lake || node->nodeType == MapNodeType::Ocean; };
                auto next = edge->destination->GetEdges();
                // Water may not end on dry land: from its end another water edge starts, or a lake
                // or the sea touches that point.
                EXPECT_TRUE(std::ranges::any_of(next, &HalfEdge::water) ||
                            std::ranges::any_of(edge->destination->GetNodes(), isWater));
                // Rivers may join but don't fork.
                EXPECT_LE(std::ranges::count_if(next, &HalfEdge::water), 1);
            }

        DesignMesh mesh = MeshGenerator::GenerateMesh(graph, {100, 100});
        ExpectToCoverTheMap(mesh);
        ExpectPairs(mesh);
        for (const DesignMesh::Island& land : mesh.islands)
        {
            // What flows into water is what all springs give.
            std::set<int> passed;
            for (const DesignMesh::River& river : land.rivers)
                for (size_t i = 0; i + 1 < river.vertices.size(); i++)
                    passed.insert(river.vertices[i]);
            float arriving = 0;
            // Each river adds 1 at its spring. If the second of two rivers ends in the middle of
            // the first, it counts 0 here and the first arrives with a weight of 2, which is the
            // number of rivers.
            for (const DesignMesh::River& river : land.rivers)
                arriving += passed.contains(river.vertices.back()) ? 0 : river.weights.back();
            EXPECT_EQ(arriving, float(land.rivers.size()));
        }

        // Cuts borders into pieces no longer than 1. The limit of 1.001 below leaves room for
        // rounding.
        MeshTessellator::TessellateBiomeBorder(mesh, 1, island.random);
        ExpectToCoverTheMap(mesh);
        ExpectPairs(mesh);
        for (const DesignMesh::Island& land : mesh.islands)
        {
            auto expectPieces = [&](int from, int to)
            { ASSERT_LE(glm::distance(mesh.vertices[size_t(from)].pos, mesh.vertices[size_t(to)].pos), 1.001f); };
            ASSERT_GE(land.coastline.size(), 3);
            for (size_t i = 0; i < land.coastline.size(); i++)
                expectPieces(land.coastline[i], land.coastline[(i + 1) % land.coastline.size()]);
            for (const DesignMesh::River& river : land.rivers)
                for (size_t i = 1; i < river.vertices.size(); i++)
                    expectPieces(river.vertices[i - 1], river.vertices[i]);
        }
    }
    for (auto& line : log.lines())
        EXPECT_EQ(line.level, engine::LogLevel::Information) << line.text;
}

TEST(IslandGenerator, StopsWhereTheCornerIsNoSea)
{
    engine::LogCapture log;
    HeightMapSettings high = SettingsFor(1);
    high.useFalloff = false;
    // A curve with one point has the same value everywhere, so the corners are as high as the rest
    // and no sea reaches them.
    high.heightCurve = "0 1000";
    high.noiseSettings.normalizeMode = Noise::NormalizeMode::Global;
    EXPECT_FALSE(IslandGenerator::Generate(high));
    EXPECT_EQ(log.lines().back().text, "Map corner must be ocean!");

    // No space between points, a negative one, and a map without any size: each must be refused,
    // not loop or divide by zero.
    for (auto [size, space] : {std::pair(100, 0), {100, -1}, {0, 5}})
    {
        HeightMapSettings senseless = SettingsFor(1);
        senseless.size = size;
        senseless.space = space;
        EXPECT_FALSE(IslandGenerator::Generate(senseless)) << size << " " << space;
    }
    for (int size : {1, 3, 12}) // whatever comes of it, it ends
    {
        HeightMapSettings tiny = SettingsFor(1);
        tiny.size = size;
        tiny.noiseSettings.scale = 0;
        tiny.noiseSettings.octaves = -2;
        IslandGenerator::Generate(tiny);
    }
}
