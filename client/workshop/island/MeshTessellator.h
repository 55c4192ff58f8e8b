#pragma once

#include "client/workshop/island/DesignMesh.h"
#include "client/workshop/island/Random.h"

// Breaks up the straight sides of cells into jagged lines wherever two biomes meet, and along rivers and coasts.
class MeshTessellator
{
public:
    // No piece stays longer than maxLen.
    static void TessellateBiomeBorder(DesignMesh& mesh, double maxLen, Random& random);

private:
    using Triangle = DesignMesh::Triangle;
    using Line = std::vector<int>;                     // the vertices along one side, from its start to its end
    using Lines = std::map<std::pair<int, int>, Line>; // of one island, by the ids of both ends, the smaller one first

    MeshTessellator(DesignMesh& mesh, double maxLen, Random& random);
    void CollectLines();
    void SplitBorders();
    void RewriteLines();

    std::pair<int, int> KeyOf(int from, int to) const;
    Line* LineOf(const Triangle& triangle);
    void SubDivideQuad(Triangle tri0, Triangle tri1, Line* line);
    void AddPair(Triangle tri0, Triangle tri1, Line* line);
    Triangle AccuteAngled(const Triangle& triangle);
    int InsertLerpedVertex(int index0, int index1, float t);
    int InsertSplitPoint(engine::Vector3 position, const Triangle& triangle, int id);
    Line Refined(const Line& vertices, const Lines& islandLines, bool closed) const;
    engine::Vector3 PositionOf(int vertex) const { return mesh.vertices[size_t(vertex)].pos; }

    DesignMesh& mesh;
    const double maxLen;
    Random& random;
    std::vector<Lines> lines; // by island
    std::vector<Triangle> generated;
    int nextId;
};
