/*
 * Turns the cells of a map graph into one mesh, a fan of triangles around each cell's centre, and
 * then derives rivers and coastlines from it. Cells must come first: they fill the table from
 * half-edge to triangle that pairing and coasts look up, and link the river nodes that are walked
 * afterwards. Neighbouring cells have separate vertices, each in its own cell's colour, and the
 * ids handed over with them tell which copies stand on the same point.
 */
#include "client/workshop/island/MeshGenerator.h"

#include "engine/base/Log.h"
#include "schema/Messages.h"

using engine::Color;
using engine::Vector3;
using zell::data::BiomeId;

namespace
{

struct Look
{
    BiomeId biome;
    Color color;
};

const Look& LookOf(MapGraph::MapNodeType type)
{
    // Indexed by the numeric value of the node type, so the rows must stay in the order of that
    // enum.
    static const Look looks[] = {
        {BiomeId::lake, {0.15f, 0.77f, 1}},                 // Lake
        {BiomeId::ocean, {0.5f, 0.5f, 0.5f}},               // Ocean
        {BiomeId::savanna, {1, 0.92156863f, 0.015686275f}}, // Desert
        {BiomeId::jungle, {0, 1, 0}},                       // Jungle
        {BiomeId::jungle, {0, 0, 0}},                       // Error
        {BiomeId::jungle, {0, 0, 0}},                       // Unknown
    };
    return looks[size_t(type)];
}

} // namespace

DesignMesh MeshGenerator::GenerateMesh(const MapGraph& mapGraph, glm::ivec2 size)
{
    MeshGenerator generator(mapGraph, size);
    int id = 0;
    for (const MapGraph::MapPoint* point : mapGraph.points)
        id = std::max(id, point->id);
    // Centres get ids above the largest point id, so none equals a corner's: with 41 as the
    // largest, the first centre is 42.
    for (const MapGraph::MapNode& node : mapGraph.nodes)
        generator.AddCell(node, ++id);
    generator.PairOpposites();
    generator.AddRivers();
    generator.AddCoastlines();
    return std::move(generator.mesh);
}

int MeshGenerator::AddVertex(Vector3 pos, MapGraph::MapNodeType type, bool isCenter, int posId)
{
    auto& [min, max] = mesh.worldBounds;
    // The given size fixes x and z from the start. Only the height follows the vertices, so it
    // begins at that of the first one.
    if (mesh.vertices.empty())
    {
        min = {0, pos.y, 0};
        max = {size.x, pos.y, size.y};
    }
    min.y = std::min(min.y, pos.y);
    max.y = std::max(max.y, pos.y);

    Color color = LookOf(type).color;
    if (isCenter)
        color = color * Color{1 / 3.f, 1 / 3.f, 1 / 3.f, 1 / 3.f};
    return mesh.AddVertex({pos, {pos.x / float(size.x), pos.z / float(size.y)}, color}, posId);
}

void MeshGenerator::AddCell(const MapGraph::MapNode& node, int centreId)
{
    // A cell on no island carries -1, which is below any size and so adds no island.
    if (node.islandId >= int(mesh.islands.size()))
        mesh.islands.resize(size_t(node.islandId) + 1);

    auto edges = node.GetEdges();
    auto addCorner = [&](const MapGraph::MapPoint& point)
    { return AddVertex(point.position, node.nodeType, false, point.id); };
    int centre = AddVertex(node.centerPoint, node.nodeType, true, centreId), first = addCorner(edges[0]->start());
    int start = first;
    for (const HalfEdge* edge : edges)
    {
        // The last side ends in the first corner's vertex, which closes the fan: five sides make
        // six vertices and five triangles.
        int end = edge == edges.back() ? first : addCorner(*edge->destination);
        triangles[edge] = int(mesh.triangles.size());
        // The side on the half-edge runs from y to z. Rivers, coasts and the tessellator rely on
        // this order.
        mesh.triangles.push_back({{centre, start, end}, int(LookOf(node.nodeType).biome), node.islandId});
        if (edge->water)
            LinkRiver(*edge);
        start = end;
    }
}

void MeshGenerator::PairOpposites()
{
    for (auto& [edge, triangle] : triangles)
        if (edge->opposite)
            mesh.triangles[size_t(triangle)].opposite = triangles.at(edge->opposite);
}

// --- Rivers

MeshGenerator::RiverNode& MeshGenerator::NodeAt(const MapGraph::MapPoint& point, int islandId, int vertex)
{
    // The first edge to reach a point settles the node's island and vertex; later ones get the
    // same node back.
    RiverNode*& node = riverNodes[&point];
    if (!node)
        node = &allRiverNodes.emplace_back(RiverNode{islandId, vertex});
    return *node;
}

void MeshGenerator::LinkRiver(const HalfEdge& edge)
{
    const DesignMesh::Triangle& triangle = TriangleOf(edge);
    // Asked before NodeAt, which creates whichever node isn't there yet.
    bool endIsNew = !riverNodes.contains(edge.destination), startIsNew = !riverNodes.contains(&edge.start());
    RiverNode& end = NodeAt(*edge.destination, triangle.islandId, triangle.indices.z);
    RiverNode& start = NodeAt(edge.start(), triangle.islandId, triangle.indices.y);
    // A new point counts as an end until an edge leaves it. With A to B and then B to C, B loses
    // the mark and C gets it; in the other order B already exists unmarked when A reaches it, and
    // stays so.
    end.isEnd |= endIsNew;
    // A start that is neither new nor an end already has an edge flowing out of it.
    if (!std::exchange(start.isEnd, false) && !startIsNew)
        engine::Log::Error("River cannot branch off along its flowing direction");
    end.sources.push_back(&start);
}

void MeshGenerator::AddRivers()
{
    for (const RiverNode& node : allRiverNodes)
        if (node.isEnd && node.islandId < 0)
            engine::Log::Error("A river ends at {}, which is on no island", node.dstIndex);
        else if (node.isEnd)
            TraverseRiverNodes(node, {}, mesh.islands[size_t(node.islandId)].rivers);
}

// Answers how many springs feed the end. Its first source belongs to the same river, each other one begins a river that
// ends here.
float MeshGenerator::TraverseRiverNodes(
    const RiverNode& riverEnd, std::optional<size_t> current, std::vector<DesignMesh::River>& rivers)
{
    // The river is found by index each time, because nested calls add rivers to the same vector
    // and may move its elements.
    auto append = [&](float flow)
    {
        rivers[*current].vertices.push_back(riverEnd.dstIndex);
        rivers[*current].weights.push_back(flow);
        return flow;
    };
    auto begin = [&]
    {
        current = rivers.size();
        rivers.emplace_back();
    };
    if (!current)
        begin();
    if (riverEnd.sources.empty())
        return append(1);

    float sum = 0;
    for (const RiverNode* source : riverEnd.sources)
    {
        if (source != riverEnd.sources.front())
            begin();
        // The source's side is written before this point, so a river runs from its spring
        // downwards. If springs A and B meet in E, which flows on to F, the first river is A, E, F
        // with weights 1, 1, 2 and the second is B, E with 1, 1.
        sum += append(TraverseRiverNodes(*source, current, rivers));
    }
    return sum;
}

// --- Coasts

bool MeshGenerator::IsCoastlineEdge(const HalfEdge& edge)
{
    // An edge on the rim of the map has no opposite and doesn't count as coast.
    return edge.node->islandId != -1 && edge.opposite && edge.opposite->node->islandId == -1;
}

void MeshGenerator::AddCoastlines()
{
    for (const HalfEdge* first : graph.edges)
    {
        if (!IsCoastlineEdge(*first))
            continue;
        std::vector<int>& coastline = mesh.islands[size_t(first->node->islandId)].coastline;
        // An island keeps one shore, the one that its first coastal edge in the graph lies on.
        if (!coastline.empty())
            continue;
        const HalfEdge* edge = first;
        do
        {
            // Each edge adds its end only, as its start is the end of the one before. The ring
            // closes without repeating a vertex.
            coastline.push_back(TriangleOf(*edge).indices.z);
            // On around the point, over land: where two bays meet in it, this stays on the same shore.
            for (edge = edge->next; edge && !IsCoastlineEdge(*edge);)
                edge = edge->opposite ? edge->opposite->next : nullptr;
        } while (edge && edge != first);
    }
}
