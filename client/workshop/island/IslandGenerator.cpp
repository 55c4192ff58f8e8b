/*
 * Makes an island from its settings: scattered points become cells with heights, cells become sea,
 * land or lake, and edges become rivers. All steps write into the same MapGraph, which is turned
 * into a mesh at the end. Their order matters, since lakes keep away from the sea and rivers look
 * for both. One random generator runs through the steps, so another number of draws in one changes
 * the later ones.
 */
#include "client/workshop/island/IslandGenerator.h"

#include "client/workshop/island/HeightMapGenerator.h"
#include "client/workshop/island/MeshGenerator.h"
#include "client/workshop/island/MeshTessellator.h"
#include "client/workshop/island/PointSampler.h"
#include "engine/base/Log.h"

using engine::Log;
using engine::Vector2;
using engine::Vector3;
using HalfEdge = MapGraph::MapNodeHalfEdge;

std::optional<DesignMesh> IslandGenerator::Generate(HeightMapSettings settings)
{
    // With a fixed seed, this generator draws the same numbers on every run.
    constexpr uint32_t seed = 99;
    constexpr int rivers = 10;
    constexpr double longestBorderPiece = 1;

    if (settings.size < 1 || settings.space < 1)
    {
        Log::Error("An island of size {} with a space of {} can't be made", settings.size, settings.space);
        return {};
    }
    settings.noiseSettings.ValidateValues();
    Random random(seed);
    MapGraph graph = MakeGraph(settings, random);
    if (!SplitLandFromOcean(graph, MapNodeType::Desert, MapNodeType::Jungle))
        return {};
    SeedLakes(graph, random);
    CreateRivers(graph, rivers);
    DesignMesh mesh = MeshGenerator::GenerateMesh(graph, glm::ivec2(settings.size));
    MeshTessellator::TessellateBiomeBorder(mesh, longestBorderPiece, random);
    return mesh;
}

MapGraph IslandGenerator::MakeGraph(const HeightMapSettings& settings, Random& random)
{
    constexpr int relaxations = 2;
    constexpr float snapDistance = 1;

    Vector2 size(settings.size);
    Voronoi cells(ScatterPoints(size, float(settings.space), random), {{0, 0}, size}, relaxations);
    // One more than the size, so that both ends of a side have a height: 101 for a size of 100.
    int samples = settings.size + 1;
    return {cells, HeightMapGenerator::GenerateHeightMap(samples, samples, settings, {0, 0}), snapDistance};
}

// --- Land and sea

bool IslandGenerator::SplitLandFromOcean(MapGraph& graph, MapNodeType east, MapNodeType west)
{
    // Even the highest corner must be under 0.1, so a cell that only partly dips below that is
    // land.
    auto isLow = [](const MapNode& node) { return node.GetHighestCorner().position.y < 0.1f; };
    float half = graph.plotBounds.width() * 0.5f;
    auto landAt = [&](const MapNode& node) { return node.centerPoint.x > half ? east : west; };

    // The sea is flooded from this cell, so it has to be sea itself; otherwise the map is given
    // up.
    MapNode* corner = graph.GetClosestNode(0, 0);
    if (!corner || !isLow(*corner))
    {
        Log::Error("Map corner must be ocean!");
        return false;
    }
    corner->nodeType = MapNodeType::Ocean;
    std::vector<MapNode*> open{corner}, coast;
    auto takeNext = [&open]
    {
        MapNode* node = open.back();
        open.pop_back();
        return node;
    };
    // Only wet cells spread the flood. Land next to them is typed and kept as coast, and low cells
    // that the sea can't reach stay Unknown for now.
    while (!open.empty())
        for (MapNode* neighbor : takeNext()->GetNeighborNodes())
            if (neighbor->nodeType == MapNodeType::Unknown)
            {
                bool wet = isLow(*neighbor);
                neighbor->nodeType = wet ? MapNodeType::Ocean : landAt(*neighbor);
                (wet ? open : coast).push_back(neighbor);
            }

    // The second flood goes inland from the coast and numbers the islands from 0. A coast cell
    // that an earlier flood reached has its number and is skipped. The open list is empty here and
    // is used again.
    int islands = 0;
    for (MapNode* shore : coast)
    {
        if (shore->islandId != -1)
            continue;
        shore->islandId = islands++;
        open.push_back(shore);
        while (!open.empty())
            for (MapNode* neighbor : takeNext()->GetNeighborNodes())
            {
                // What the sea didn't reach becomes land here, low cells included.
                if (neighbor->nodeType == MapNodeType::Unknown)
                    neighbor->nodeType = landAt(*neighbor);
                // Sea has neither land type, so the flood stops at the water and islands stay
                // apart.
                if (neighbor->nodeType != landAt(*neighbor) || neighbor->islandId != -1)
                    continue;
                neighbor->islandId = shore->islandId;
                open.push_back(neighbor);
            }
    }
    Log::Information("There are {0} islands.", islands);
    for (const MapNode& node : graph.nodes)
        if (node.nodeType == MapNodeType::Unknown)
            Log::Error("There shouldn't be any node left unassigned a type");
    return true;
}

// --- Lakes

void IslandGenerator::SeedLakes(MapGraph& graph, Random& random)
{
    constexpr int wanted = 8;
    std::vector<MapNode*> candidates;
    for (MapNode& node : graph.nodes)
        if (node.centerPoint.y > 0 && node.centerPoint.y < 30)
            candidates.push_back(&node);
    // Ends early when the candidates run out, so there may be fewer than 8 lakes.
    for (int seeded = 0; seeded < wanted && !candidates.empty();)
    {
        // Whether it takes a lake now or can't, it never will again.
        MapNode*& candidate = candidates[size_t(random.Below(int(candidates.size())))];
        seeded += TryAddLakeAt(*candidate, 1, random);
        // The last candidate fills the gap, which removes one without moving the rest.
        candidate = candidates.back();
        candidates.pop_back();
    }
}

bool IslandGenerator::TryAddLakeAt(MapNode& node, float probability, Random& random)
{
    auto isOcean = [](const MapNode* node) { return node->nodeType == MapNodeType::Ocean; };
    // The probability is a strength and isn't rolled: below 0.1 there is no lake. Lake and ocean
    // cells are refused, which also ends the recursion at cells already taken.
    if (probability < 0.1f || node.nodeType == MapNodeType::Lake || isOcean(&node))
        return false;
    auto neighbors = node.GetNeighborNodes();
    // A lake cell never touches the ocean.
    if (std::ranges::any_of(neighbors, isOcean))
        return false;
    node.nodeType = MapNodeType::Lake;
    // From a strength of 1, a draw of 0.8 passes on 0.12, enough for a lake. That one passes on at
    // most 0.018, so a lake is the first cell and at most its direct neighbours.
    for (MapNode* neighbor : neighbors)
        TryAddLakeAt(*neighbor, random.Between(0, 1) * 0.15f * probability, random);
    return true;
}

// --- Rivers

void IslandGenerator::CreateRivers(MapGraph& graph, int amount)
{
    constexpr float apart = 15;
    constexpr size_t tooShort = 3;
    std::vector<MapGraph::MapPoint*> points = graph.points;
    // From the highest point down; the stable sort keeps points of equal height in their order.
    // The list is a copy, so the graph keeps its own.
    std::ranges::stable_sort(points, std::greater(), [](const MapGraph::MapPoint* point) { return point->position.y; });

    std::vector<Vector3> sources;
    for (const MapGraph::MapPoint* point : points)
    {
        if (int(sources.size()) >= amount)
            break;
        auto isClose = [&](Vector3 source) { return glm::distance(source, point->position) < apart; };
        if (std::ranges::any_of(sources, isClose))
            continue;
        River river = CreateRiver(*point);
        Log::Information("This rivers has {} edge", river.size());
        // A river of 3 edges or fewer stays in the graph as water but isn't counted, and doesn't
        // keep other springs away.
        if (river.size() > tooShort)
            sources.push_back(point->position);
    }
}

// A river begins on dry land: one that began in another could flow back, or branch off.
IslandGenerator::River IslandGenerator::CreateRiver(const MapGraph::MapPoint& startPoint)
{
    if (ReachWater(startPoint))
        return {};
    River path, open = startPoint.GetDownSlopeEdges();
    std::unordered_set<const MapGraph::MapPoint*> visited{&startPoint};
    // A depth-first search downhill. The newest edge is tried first, and each point is entered at
    // most once, so the search ends even if edges lead back together.
    while (!open.empty())
    {
        HalfEdge* edge = open.back();
        open.pop_back();
        const MapGraph::MapPoint& end = *edge->destination;
        if (!visited.insert(&end).second)
            continue;
        // After a dead end, drops the edges that don't lead to this one: with S-A-B behind it, an
        // edge from A to C first removes A-B. For an edge from the start, the path becomes empty.
        while (!path.empty() && path.back()->destination != &edge->start())
            path.pop_back();
        path.push_back(edge);
        if (ReachWater(end))
        {
            // Edges are marked only once water is reached, so failed attempts leave no trace.
            for (HalfEdge* part : path)
                part->water = true;
            return path;
        }
        auto further = end.GetDownSlopeEdges();
        open.insert(open.end(), further.begin(), further.end());
    }
    return {};
}

bool IslandGenerator::ReachWater(const MapGraph::MapPoint& point)
{
    // Earlier rivers count as water, so a later one may end in them. Either half of an edge can
    // carry the mark, and an edge may have no opposite.
    return std::ranges::any_of(point.GetEdges(),
        [](const HalfEdge* edge)
        {
            MapNodeType type = edge->node->nodeType;
            return type == MapNodeType::Lake || type == MapNodeType::Ocean || edge->water ||
                   (edge->opposite && edge->opposite->water);
        });
}
