#pragma once

#include "engine/draw/Mesh.h"

// Makes the meshes of one tile. Each lies flat at height 0 and covers the unit square around its origin; the texture
// coordinates go from 0 to 1 over it.
class MeshUtils
{
public:
    using MeshPointer = std::shared_ptr<engine::Mesh>;

    // A grid; empty when one of the counts is 0.
    static MeshPointer GenerateQuadMesh(glm::ivec2 divisions);
    // For slopes: the same from all four sides. Takes 1 or an even number.
    static MeshPointer GenerateSymmetricMesh(int divisions);
    // A coarse grid with a finely divided border, so that neighbours of another detail meet without cracks. The border
    // takes a multiple of (segs - 1) segments on each side.
    static MeshPointer CreateMeshWitSubdividedEdges(int segs, int edgDivs);

    // The shares of the triangle's corners in a point. Not finite for a triangle without area.
    static engine::Vector3 Barycentric(engine::Vector3 p, engine::Vector3 a, engine::Vector3 b, engine::Vector3 c);

private:
    using Indices = std::vector<uint32_t>;

    static MeshPointer GenerateSymmetric1();
    static void AddVertex(engine::Mesh& mesh, float x, float z);
    static void AddQuad(int x, int y, int segments, int indexOffset, Indices& triangles, bool even);
    static void CreateEdgeVertices(int edgeSegments, engine::Mesh& mesh);
    static void CreateOuterEdge(int edge, int edgeSegments, const std::vector<int>& inner, Indices& triangles);
};
