/*
 * Declares the one-shot builder behind GenerateMesh, whose private steps share the growing mesh
 * and tables keyed by addresses within the map graph, so the graph must stay in place while it
 * runs.
 */
#pragma once

#include "client/workshop/island/DesignMesh.h"
#include "client/workshop/island/MapGraph.h"

// Makes a mesh of a finished map: a fan of triangles for each cell, and the rivers and the coast of each island.
class MeshGenerator
{
public:
    static DesignMesh GenerateMesh(const MapGraph& mapGraph, glm::ivec2 size);

private:
    using HalfEdge = MapGraph::MapNodeHalfEdge;

    struct RiverNode
    {
        // The vertex belongs to the cell that reached the point first.
        int islandId, dstIndex;
        // The nodes that flow directly into this one.
        std::vector<const RiverNode*> sources{};
        // True while no edge leads on from here.
        bool isEnd = false;
    };

    MeshGenerator(const MapGraph& graph, glm::ivec2 size) : graph(graph), size(size) {}
    void AddCell(const MapGraph::MapNode& node, int centreId);
    int AddVertex(engine::Vector3 pos, MapGraph::MapNodeType type, bool isCenter, int posId);
    void LinkRiver(const HalfEdge& edge);
    RiverNode& NodeAt(const MapGraph::MapPoint& point, int islandId, int vertex);
    void PairOpposites();
    void AddRivers();
    static float TraverseRiverNodes(
        const RiverNode& riverEnd, std::optional<size_t> current, std::vector<DesignMesh::River>& rivers);
    void AddCoastlines();
    static bool IsCoastlineEdge(const HalfEdge& edge);
    // Works only for edges of cells already added; at() throws for others.
    DesignMesh::Triangle& TriangleOf(const HalfEdge& edge) { return mesh.triangles[size_t(triangles.at(&edge))]; }

    const MapGraph& graph;
    const glm::ivec2 size;
    DesignMesh mesh;
    std::unordered_map<const HalfEdge*, int> triangles;
    std::unordered_map<const MapGraph::MapPoint*, RiverNode*> riverNodes;
    // A deque, because growing at the end leaves its elements in place, and both riverNodes and
    // the sources point at them.
    std::deque<RiverNode> allRiverNodes;
};
