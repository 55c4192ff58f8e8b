/*
 * Turns a grid of corner characters into one mesh of square tiles. For each cell, IndexOf packs
 * its four corners into a number from 0 to 15, CalculateUVOffset turns that into a place on the
 * sheet, and OnCreate adds the place to the coordinates of a single tile. The sheet is no image:
 * the shader computes its colours from the same coordinates, so the table of offsets and the
 * shader code must change together.
 */
#include "client/wings/blocks/CornerTiles.h"

#include "client/map/view/MeshUtils.h"
#include "engine/draw/MeshShader.h"

using engine::Vector2;

std::vector<Vector2> TiledUv::GenerateTiledUVMapping(
    const engine::Mesh& mesh, glm::ivec2 tile, glm::ivec2 subdivisions, Vector2 tileSize)
{
    std::vector<Vector2> places(mesh.vertices.size(), Vector2(0));
    // Vertices beyond the given columns and rows keep (0, 0).
    const size_t count = std::min(places.size(), size_t(subdivisions.x * subdivisions.y));
    for (size_t i = 0; i < count; i++)
    {
        const engine::Vector3& vertex = mesh.vertices[i].position;
        // The half moves a tile centred on the origin to start at 0: x from -0.5 to 0.5 becomes 0
        // to 1.
        places[i] = tileSize * (Vector2(tile) + Vector2(vertex.x, vertex.z) + 0.5f);
    }
    return places;
}

Vector2 TiledUv::CalculateUVOffset(int tileIndex)
{
    // 5 and 10, with two opposite corners bare, share (0, 0) with 11, where only the north-east is
    // land.
    static constexpr Vector2 offsets[] = {{1, 1}, {4.5f, 1}, {3.5f, 1}, {1, 0}, {3.5f, 0}, {0, 0}, {2, 1}, {2, 0},
        {4.5f, 0}, {0, 1}, {0, 0}, {0, 0}, {1, 2}, {0, 2}, {2, 2}, {3.5f, 2}};
    return tileIndex >= 0 && tileIndex < 16 ? offsets[tileIndex] : Vector2(0);
}

// An island of three by three tiles, and beside it a lake of two by two.
static constexpr const char* sheet = R"(
vec4 Paint()
{
    vec2 island = abs(uv - 1.5) - 0.5;
    float land = uv.y > 2.0 && uv.x > 3.2 ? -1.0
        : uv.x > 3.2 ? length(uv - vec2(4.5, 1.0)) - 0.5
        : 0.5 - length(max(island, 0.0));
    vec3 color = land > 0.07 ? vec3(0.66, 0.82, 0.41) : land > 0.0 ? vec3(0.29, 0.18, 0.13) : vec3(0.38, 0.72, 0.83);
    return vec4(color, 1.0);
})";

static std::shared_ptr<const engine::Material> SheetMaterial()
{
    static const auto shader =
        std::make_shared<engine::MeshShader>("corner tiles", engine::MeshShader::Code{.pixels = sheet});
    auto material = std::make_shared<engine::Material>();
    material->shader = shader;
    return material;
}

// Reads the next row and column as well, so the caller must stop one short of the last. With both
// southern corners bare it gives 1 + 2 = 3, whose offset (1, 0) is the island's lower edge.
int CornerTiles::IndexOf(size_t column, size_t row) const
{
    auto bare = [this](size_t x, size_t y) { return corners[y][x] != '#'; };
    return bare(column, row + 1) + 2 * bare(column + 1, row + 1) + 4 * bare(column + 1, row) + 8 * bare(column, row);
}

void CornerTiles::OnCreate()
{
    const auto tile = MeshUtils::GenerateQuadMesh({1, 1});
    const auto places = TiledUv::GenerateTiledUVMapping(*tile, {0, 0}, {2, 2}, {1, 1});
    auto mesh = std::make_shared<engine::Mesh>("corner tiles");
    auto& triangles = mesh->parts.emplace_back().indices;
    // Adding one to the index, rather than taking one from the size, keeps an empty grid from
    // wrapping round. Four by four corners give nine tiles.
    for (size_t row = 0; row + 1 < corners.size(); row++)
        for (size_t column = 0; column + 1 < corners[row].size(); column++)
        {
            // The indices of the single tile count from 0, so they are shifted by the vertices
            // that are there already.
            const auto first = uint32_t(mesh->vertices.size());
            for (size_t i = 0; i < places.size(); i++)
            {
                engine::Mesh::Vertex vertex = tile->vertices[i];
                vertex.position += engine::Vector3(float(column), 0, -float(row));
                vertex.uv = places[i] + TiledUv::CalculateUVOffset(IndexOf(column, row));
                mesh->vertices.push_back(vertex);
            }
            for (uint32_t index : tile->parts[0].indices)
                triangles.push_back(first + index);
        }
    auto& renderer = *Get<engine::MeshRenderer>();
    renderer.mesh(mesh);
    renderer.material(SheetMaterial());
}
