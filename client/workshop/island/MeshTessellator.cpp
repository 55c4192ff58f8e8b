/*
 * Replaces each pair of triangles that meets at a biome border, river or coast by smaller ones
 * along a jagged line. Rivers and coasts are first collected as empty lines, keyed by the ids of
 * their ends; splitting fills these with the new vertices, and rewriting puts them into the rivers
 * and coastlines. The order matters, since a side of equal biomes is split only if its line was
 * collected before. Finished triangles gather in a separate list and join the mesh at the end of
 * the splitting.
 */
#include "client/workshop/island/MeshTessellator.h"

#include "client/map/view/MeshUtils.h"

using engine::Color;
using engine::Vector3;

// New ids start above the largest in use, so an added vertex is never taken for an existing point.
MeshTessellator::MeshTessellator(DesignMesh& mesh, double maxLen, Random& random)
    : mesh(mesh),
      maxLen(maxLen),
      random(random),
      lines(mesh.islands.size()),
      nextId(mesh.vUniqueIds.empty() ? 0 : *std::ranges::max_element(mesh.vUniqueIds) + 1)
{
}

void MeshTessellator::TessellateBiomeBorder(DesignMesh& mesh, double maxLen, Random& random)
{
    MeshTessellator tessellator(mesh, maxLen, random);
    tessellator.CollectLines();
    tessellator.SplitBorders();
    tessellator.RewriteLines();
}

// --- Rivers and coasts

std::pair<int, int> MeshTessellator::KeyOf(int from, int to) const
{
    // Cells have their own copies of a corner, and the two sides of a border run in opposite
    // directions. Sorted ids give both the same key, where vertex indices would differ.
    return std::minmax(mesh.vUniqueIds[size_t(from)], mesh.vUniqueIds[size_t(to)]);
}

void MeshTessellator::CollectLines()
{
    for (size_t i = 0; i < lines.size(); i++)
    {
        auto collect = [&](const std::vector<int>& vertices)
        {
            // The subscript alone creates the empty line, which is all that is needed here.
            for (size_t k = 1; k < vertices.size(); k++)
                lines[i][KeyOf(vertices[k - 1], vertices[k])];
        };
        const DesignMesh::Island& island = mesh.islands[i];
        for (const DesignMesh::River& river : island.rivers)
            collect(river.vertices);
        collect(island.coastline);
        // The coastline doesn't repeat its first vertex, so the closing side has to be added
        // separately.
        if (!island.coastline.empty())
            collect({island.coastline.back(), island.coastline.front()});
    }
}

MeshTessellator::Line* MeshTessellator::LineOf(const Triangle& triangle)
{
    int island = triangle.islandId;
    // The sea side of a coast has no island of its own, so the line is looked up in the island
    // across the border.
    if (island < 0 && triangle.opposite >= 0)
        island = mesh.triangles[size_t(triangle.opposite)].islandId;
    if (island < 0)
        return nullptr;
    auto found = lines[size_t(island)].find(KeyOf(triangle.indices.y, triangle.indices.z));
    return found == lines[size_t(island)].end() ? nullptr : &found->second;
}

void MeshTessellator::RewriteLines()
{
    for (size_t i = 0; i < lines.size(); i++)
    {
        for (DesignMesh::River& river : mesh.islands[i].rivers)
            river.vertices = Refined(river.vertices, lines[i], false);
        mesh.islands[i].coastline = Refined(mesh.islands[i].coastline, lines[i], true);
    }
}

MeshTessellator::Line MeshTessellator::Refined(const Line& vertices, const Lines& islandLines, bool closed) const
{
    if (vertices.empty())
        return {};
    // Each side adds its pieces without their first vertex, which the side before has already
    // added.
    Line refined{vertices[0]};
    for (size_t i = 1; i < vertices.size() + size_t(closed); i++)
    {
        int from = vertices[i - 1], to = vertices[i % vertices.size()];
        Line pieces = islandLines.at(KeyOf(from, to));
        // A side without an opposite triangle is never split, so its line is still empty.
        if (pieces.empty()) // it wasn't split
            pieces = {from, to};
        else if (mesh.vUniqueIds[size_t(pieces[0])] == mesh.vUniqueIds[size_t(to)])
            std::ranges::reverse(pieces);
        refined.insert(refined.end(), pieces.begin() + 1, pieces.end());
    }
    // The closing side ends in the first vertex again, which a coastline doesn't repeat.
    if (closed)
        refined.pop_back();
    return refined;
}

// --- Triangles

void MeshTessellator::SplitBorders()
{
    std::vector<Triangle> kept;
    std::vector<int> places(mesh.triangles.size(), -1); // of those that are kept
    std::vector<bool> replaced(mesh.triangles.size());
    for (size_t i = 0; i < mesh.triangles.size(); i++)
    {
        const Triangle triangle = mesh.triangles[i];
        // Its partner came earlier and both were split together.
        if (replaced[i])
            continue;
        Line* line = LineOf(triangle);
        if (triangle.opposite >= 0)
            if (const Triangle& other = mesh.triangles[size_t(triangle.opposite)];
                line || triangle.biomeId != other.biomeId)
            {
                if (line)
                    *line = {triangle.indices.y};
                SubDivideQuad(triangle, other, line);
                replaced[size_t(triangle.opposite)] = true;
                continue;
            }
        places[i] = int(kept.size());
        kept.push_back(triangle);
    }

    // Opposites still hold indices into the old list here, and places translates them into the
    // shortened one.
    for (Triangle& triangle : kept)
        if (triangle.opposite >= 0)
            triangle.opposite = places[size_t(triangle.opposite)];
    // Generated triangles count from their own list's start and move behind the kept ones: with
    // ten kept, a pair at 4 and 5 ends up at 14 and 15.
    for (Triangle& triangle : generated)
        if (triangle.opposite >= 0)
            triangle.opposite += int(kept.size());
    mesh.triangles = std::move(kept);
    mesh.triangles.insert(mesh.triangles.end(), generated.begin(), generated.end());
}

void MeshTessellator::AddPair(Triangle tri0, Triangle tri1, Line* line)
{
    if (line)
        line->push_back(tri0.indices.z);
    // Each takes the index that the other is about to get, so nothing may be added in between.
    tri0.opposite = int(generated.size()) + 1;
    tri1.opposite = int(generated.size());
    generated.push_back(tri0);
    generated.push_back(tri1);
}

// Both triangles stand on the same side, which runs in opposite directions.
void MeshTessellator::SubDivideQuad(Triangle tri0, Triangle tri1, Line* line)
{
    while (glm::distance(glm::dvec3(PositionOf(tri0.indices.y)), glm::dvec3(PositionOf(tri0.indices.z))) > maxLen)
    {
        // Without obtuse angles at the side, the tip lies over it, and a point moved from the
        // middle towards the tip can't slide past either end.
        const Triangle a0 = AccuteAngled(tri0), a1 = AccuteAngled(tri1);
        auto [x0, y0, z0] = std::tuple(a0.indices.x, a0.indices.y, a0.indices.z);
        auto [x1, y1, z1] = std::tuple(a1.indices.x, a1.indices.y, a1.indices.z);
        Vector3 middle = (PositionOf(y0) + PositionOf(z0)) * 0.5f;
        float aside = random.Between(-0.5f, 0.5f);
        // The sign chooses the triangle to move into and the amount tells how far: 0.3 goes 30% of
        // the way from the middle to the tip of the first one. Half way is the limit.
        Vector3 split = glm::mix(middle, PositionOf(aside > 0 ? x0 : x1), std::abs(aside));
        // Both copies of the split point share one id, as they stand on the same place.
        int id = nextId++, a = InsertSplitPoint(split, a0, id), b = InsertSplitPoint(split, a1, id);

        // i and j lie towards the start of the first triangle's side, k and l towards its end.
        int i = InsertLerpedVertex(x0, y0, 0.5f), j = InsertLerpedVertex(x1, z1, 0.5f);
        int k = InsertLerpedVertex(x0, z0, 0.5f), l = InsertLerpedVertex(x1, y1, 0.5f);
        auto part = [](const Triangle& of, int x, int y, int z) {
            return Triangle{{x, y, z}, of.biomeId, of.islandId};
        };
        // These four fill the tips and touch no border. The remaining four form two new pairs, one
        // on each half of the side.
        generated.insert(
            generated.end(), {part(a0, x0, i, a), part(a1, x1, b, j), part(a0, x0, a, k), part(a1, x1, l, b)});

        // The half at the start is finished first, opposites the loop goes on with the other, so
        // that the line receives its vertices in order.
        SubDivideQuad(part(a0, i, y0, a), part(a1, j, b, z1), line);
        tri0 = part(a0, k, a, z0);
        tri1 = part(a1, l, y1, b);
    }
    AddPair(tri0, tri1, line);
}

// The part of a triangle next to its side whose angles there aren't obtuse; the rest is cut off.
MeshTessellator::Triangle MeshTessellator::AccuteAngled(const Triangle& triangle)
{
    auto [x, y, z] = std::tuple(triangle.indices.x, triangle.indices.y, triangle.indices.z);
    Vector3 toX = PositionOf(x) - PositionOf(y), toZ = PositionOf(z) - PositionOf(y);
    Triangle rest = triangle, cut = triangle;
    cut.opposite = -1;
    // Obtuse at y. The new tip lies on the side from z to x, as far from z as y is, which makes
    // both angles at y and the new tip equal and thus acute. With a side of 2 and 5 from z to x, t
    // is 0.4.
    if (glm::dot(toX, toZ) < 0)
    {
        rest.indices.x = InsertLerpedVertex(z, x, glm::length(toZ) / glm::length(toX - toZ));
        cut.indices.z = rest.indices.x;
    }
    else if (glm::dot(toX - toZ, -toZ) < 0)
    {
        // The same for an obtuse angle at z, with the new tip on the side from y to x.
        rest.indices.x = InsertLerpedVertex(y, x, glm::length(toZ) / glm::length(toX));
        cut.indices.y = rest.indices.x;
    }
    else
        return triangle;
    generated.push_back(cut);
    return rest;
}

int MeshTessellator::InsertLerpedVertex(int index0, int index1, float t)
{
    // Computed in full before AddVertex, which may move the vertices that it reads.
    auto vertex = DesignMesh::Lerp(mesh.vertices[size_t(index0)], mesh.vertices[size_t(index1)], t);
    return mesh.AddVertex(vertex, nextId++);
}

// Each side has its own copy, in its own colours.
int MeshTessellator::InsertSplitPoint(Vector3 position, const Triangle& triangle, int id)
{
    // These pointers hold only until AddVertex lets the vertices grow.
    const DesignMesh::Vertex* corners[] = {&mesh.vertices[size_t(triangle.indices.x)],
        &mesh.vertices[size_t(triangle.indices.y)], &mesh.vertices[size_t(triangle.indices.z)]};
    // The point may lie beyond this triangle's border, when the split went into the other one. A
    // share is then negative, and colour and uv are carried on past the side.
    Vector3 shares = MeshUtils::Barycentric(position, corners[0]->pos, corners[1]->pos, corners[2]->pos);
    DesignMesh::Vertex vertex{position, {0, 0}, Color::clear};
    for (int i = 0; i < 3; i++)
    {
        vertex.uv += corners[i]->uv * shares[i];
        const Color& color = corners[i]->color;
        vertex.color.r += color.r * shares[i];
        vertex.color.g += color.g * shares[i];
        vertex.color.b += color.b * shares[i];
        vertex.color.a += color.a * shares[i];
    }
    return mesh.AddVertex(vertex, id);
}
