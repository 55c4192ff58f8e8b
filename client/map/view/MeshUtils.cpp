/*
 * Builds flat tile meshes from two basic steps, adding vertices and joining them by index into
 * triangles. The plain grid numbers its vertices row by row from the south-west. The mesh with a
 * fine border puts the border vertices first and the inner grid behind them, so its index
 * arithmetic depends on that order of calls. Barycentric stands apart and works on bare points.
 */
#include "client/map/view/MeshUtils.h"

using engine::Mesh;
using engine::Vector3;

void MeshUtils::AddVertex(Mesh& mesh, float x, float z)
{
    mesh.vertices.push_back({.position = {x, 0, z}, .uv = {x + 0.5f, z + 0.5f}});
}

// One cell of a grid. Even cells are split from the south-west to the north-east, odd ones the other way.
void MeshUtils::AddQuad(int x, int y, int segments, int indexOffset, Indices& triangles, bool even)
{
    // Here segments is the number of vertices in a row, not of cells: a grid of 2 columns passes
    // 3, so cell (1, 0) has the corners 1, 2, 4 and 5.
    uint32_t a = uint32_t(indexOffset + y * segments + x), b = a + uint32_t(segments);
    triangles.insert(triangles.end(), {a, b, even ? b + 1 : a + 1, b + 1, a + 1, even ? a : b});
}

MeshUtils::MeshPointer MeshUtils::GenerateQuadMesh(glm::ivec2 divisions)
{
    auto [columns, rows] = std::pair(divisions.x, divisions.y);
    auto mesh = std::make_shared<Mesh>(fmt::format("Generated Mesh - {}x{}", columns, rows));
    // Leaves before the divisions below; the mesh then has neither vertices nor a part.
    if (columns <= 0 || rows <= 0)
        return mesh;
    for (int i = 0; i <= rows; i++)
        for (int j = 0; j <= columns; j++)
            AddVertex(*mesh, float(j) / float(columns) - 0.5f, float(i) / float(rows) - 0.5f);
    Indices& triangles = mesh->parts.emplace_back().indices;
    // Alternating the diagonal like a chessboard avoids one slanting direction over the whole
    // tile.
    for (int k = 0; k < rows; k++)
        for (int l = 0; l < columns; l++)
            AddQuad(l, k, columns + 1, 0, triangles, (k + l) % 2 == 0);
    return mesh;
}

MeshUtils::MeshPointer MeshUtils::GenerateSymmetricMesh(int divisions)
{
    if (divisions == 1)
        return GenerateSymmetric1();
    // With an even count the alternating diagonals mirror about the middle lines; with an odd
    // count they would not.
    if (divisions % 2 != 0)
        throw std::invalid_argument("Divisions must be either 1 or a multiple of 2");
    return GenerateQuadMesh({divisions, divisions});
}

MeshUtils::MeshPointer MeshUtils::GenerateSymmetric1()
{
    auto mesh = std::make_shared<Mesh>("Symmetric Quad 1");
    CreateEdgeVertices(1, *mesh);
    AddVertex(*mesh, 0, 0);
    // Vertices 0 to 3 are the corners clockwise from the south-west and 4 is the centre, so four
    // triangles meet in the middle.
    mesh->parts.push_back({{0, 1, 4, 4, 1, 2, 4, 2, 3, 0, 4, 3}});
    return mesh;
}

// With segs 3 and edgDivs 4 there are 16 border vertices, then 2 x 2 inner ones from index 16.
// Each side gets 5 triangles, and one inner cell closes the middle.
MeshUtils::MeshPointer MeshUtils::CreateMeshWitSubdividedEdges(int segs, int edgDivs)
{
    auto mesh = std::make_shared<Mesh>(fmt::format("Generated Mesh - {0}x{0} ({1})", segs, edgDivs));
    const int innerSide = segs - 1, innerOffset = 4 * edgDivs;
    CreateEdgeVertices(edgDivs, *mesh);
    for (int i = 1; i <= innerSide; i++)
        for (int j = 1; j <= innerSide; j++)
            AddVertex(*mesh, float(j) / float(segs) - 0.5f, float(i) / float(segs) - 0.5f);

    Indices& triangles = mesh->parts.emplace_back().indices;
    for (int edge = 0; edge < 4; edge++)
    {
        // The inner vertices along the edge, in the direction of the border: west upwards, north eastwards and so on.
        std::vector<int> inner;
        for (int i = 0, last = innerSide - 1; i < innerSide; i++)
        {
            const glm::ivec2 cells[] = {{0, i}, {i, last}, {last, last - i}, {last - i, 0}};
            inner.push_back(innerOffset + cells[edge].y * innerSide + cells[edge].x);
        }
        CreateOuterEdge(edge, edgDivs, inner, triangles);
    }
    for (int k = 0; k < segs - 2; k++)
        for (int l = 0; l < segs - 2; l++)
            AddQuad(l, k, innerSide, innerOffset, triangles, (k + l) % 2 == 0);
    return mesh;
}

// From the south-west corner clockwise around the tile.
void MeshUtils::CreateEdgeVertices(int edgeSegments, Mesh& mesh)
{
    for (int edge = 0; edge < 4; edge++)
        for (int k = 0; k < edgeSegments; k++)
        {
            float along = float(k) / float(edgeSegments) - 0.5f;
            const engine::Vector2 places[] = {{-0.5f, along}, {along, 0.5f}, {0.5f, -along}, {-along, -0.5f}};
            AddVertex(mesh, places[edge].x, places[edge].y);
        }
}

// Each inner vertex fans out to its share of the border segments.
void MeshUtils::CreateOuterEdge(int edge, int edgeSegments, const std::vector<int>& inner, Indices& triangles)
{
    // The border is a ring: with 4 segments a side, the last one on the south runs from vertex 15
    // back to 0.
    const int borderVertices = 4 * edgeSegments;
    int outer = edge * edgeSegments;
    auto add = [&](int a, int b, int c) {
        triangles.insert(triangles.end(), {uint32_t(a), uint32_t(b % borderVertices), uint32_t(c)});
    };
    for (size_t j = 0; j < inner.size(); j++)
    {
        // Fills the wedge between two neighbouring fans, which share the border vertex at outer.
        if (j > 0)
            add(inner[j - 1], outer, inner[j]);
        for (int segment = 0; segment < edgeSegments / int(inner.size()); segment++, outer++)
            add(inner[j], outer, (outer + 1) % borderVertices);
    }
}

Vector3 MeshUtils::Barycentric(Vector3 p, Vector3 a, Vector3 b, Vector3 c)
{
    // Solves p - a = v * e0 + w * e1 through dot products. For a (0,0,0), b (1,0,0), c (0,0,1) and
    // p (0.25,0,0.5) the result is (0.25, 0.25, 0.5). A point outside the triangle gets a negative
    // share.
    Vector3 e0 = b - a, e1 = c - a, e2 = p - a;
    float d00 = glm::dot(e0, e0), d01 = glm::dot(e0, e1), d11 = glm::dot(e1, e1);
    float d20 = glm::dot(e2, e0), d21 = glm::dot(e2, e1), area = d00 * d11 - d01 * d01;
    float v = (d11 * d20 - d01 * d21) / area, w = (d00 * d21 - d01 * d20) / area;
    return {1 - v - w, v, w};
}
