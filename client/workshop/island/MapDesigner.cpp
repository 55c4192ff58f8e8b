#include "client/workshop/island/MapDesigner.h"

#include "client/core/tools/AppUtils.h"
#include "client/map/view/BiomeTextureInfo.h"
#include "client/map/view/GroundMaterials.h"
#include "client/workshop/island/IslandGenerator.h"
#include "client/workshop/island/IslandMaterials.h"
#include "client/workshop/island/MeshExporter.h"
#include "engine/base/Log.h"
#include "schema/Messages.h"

using engine::Color;
using engine::Mesh;
using engine::Vector2;
using engine::Vector3;
using engine::Vector4;
using zell::data::BiomeId;

void MapDesigner::Describe(engine::Fields& fields) { fields(NAMED(heightMapSettings, renderMesh, lineMesh, camera)); }

void MapDesigner::OnCreate()
{
    Listen(engine::Camera::drawing(), [](engine::Camera& drawing) { GroundMaterials::BeforeDrawing(drawing); });
}

void MapDesigner::OnFrame()
{
    enabled(false);
    Generate();
}

void MapDesigner::Generate()
{
    ownMesh = heightMapSettings ? IslandGenerator::Generate(*heightMapSettings) : std::nullopt;
    if (!ownMesh)
        return AppUtils::fail();
    UpdateRenderingMesh();
    ShowWholeLand();
    const std::filesystem::path file = "Temp/map.json";
    if (MeshExporter::Export(*ownMesh, file))
        engine::Log::Information("The island is in {}", absolute(file).string());
}

// A mountain hides what lies behind it: it reaches as far up the screen as the ground that far north.
void MapDesigner::ShowWholeLand()
{
    constexpr float infinite = std::numeric_limits<float>::infinity();
    engine::Rectangle land{Vector2(infinite), Vector2(-infinite)};
    for (const DesignMesh::Triangle& triangle : ownMesh->triangles)
        for (int i = 0; i < 3 && BiomeId(triangle.biomeId) != BiomeId::ocean; i++)
        {
            Vector3 corner = ownMesh->vertices[size_t(triangle.indices[i])].pos;
            Vector2 seen(corner.x, corner.z + corner.y);
            land = {glm::min(land.min, seen), glm::max(land.max, seen)};
        }
    if (land.width() >= 0)
        camera->ShowWhole(land);
}

static float LayerOf(BiomeId biome)
{
    return float(GroundMaterials::LayerOf(*BiomeTextureInfo::Get().PictureOf(biome)));
}

// Light falls on each place by how the land around it slopes, so that neither cells nor small triangles are seen.
static void SmoothNormals(Mesh& mesh, int size)
{
    constexpr float side = 5;
    const int columns = int(float(size) / side) + 2;
    std::vector<Vector3> slopes(size_t(columns * columns), Vector3(0, 0.001f, 0));
    auto forEachNear = [&](Vector3 position, auto call)
    {
        Vector2 place = Vector2(position.x, position.z) / side, corner = glm::floor(place), part = place - corner;
        for (int i = 0; i < 4; i++)
        {
            int x = i % 2, y = i / 2;
            float share = (x ? part.x : 1 - part.x) * (y ? part.y : 1 - part.y);
            call(slopes[size_t((int(corner.y) + y) * columns + int(corner.x) + x)], share);
        }
    };
    const auto& indices = mesh.parts[0].indices;
    for (size_t i = 0; i < indices.size(); i += 3)
    {
        auto at = [&](size_t corner) { return mesh.vertices[indices[i + corner]].position; };
        Vector3 normal = glm::cross(at(1) - at(0), at(2) - at(0));
        forEachNear((at(0) + at(1) + at(2)) / 3.f, [&](Vector3& slope, float share) { slope += normal * share; });
    }
    for (Mesh::Vertex& vertex : mesh.vertices)
    {
        vertex.normal = Vector3(0);
        forEachNear(vertex.position,
            [&](const Vector3& slope, float share) { vertex.normal += glm::normalize(slope) * share; });
    }
}

static std::shared_ptr<Mesh> LandMesh(const DesignMesh& design)
{
    auto mesh = std::make_shared<Mesh>("island");
    for (const DesignMesh::Vertex& vertex : design.vertices)
        mesh->vertices.push_back({.position = vertex.pos, .uv = vertex.uv, .color = vertex.color});
    Mesh::Part& part = mesh->parts.emplace_back();
    const float beach = LayerOf(BiomeId::ocean_shore);
    for (const DesignMesh::Triangle& triangle : design.triangles)
    {
        auto biome = BiomeId(triangle.biomeId);
        Vector4 look(LayerOf(biome), biome == BiomeId::ocean || biome == BiomeId::lake, beach, 0);
        for (int i = 0; i < 3; i++)
        {
            part.indices.push_back(uint32_t(triangle.indices[i]));
            mesh->vertices[part.indices.back()].uv2 = look;
        }
    }
    SmoothNormals(*mesh, int(design.worldBounds.max.x));
    return mesh;
}

// A band along the vertices, which grows from one width to another.
static void AddBand(Mesh& mesh, const DesignMesh& design, const std::vector<int>& vertices, Color color,
    float startWidth, float endWidth)
{
    Mesh::Part& part = mesh.parts.emplace_back();
    for (size_t i = 0; i < vertices.size(); i++)
    {
        auto at = [&](size_t index) { return design.vertices[size_t(vertices[index])].pos; };
        Vector3 along = at(std::min(i + 1, vertices.size() - 1)) - at(i > 0 ? i - 1 : 0);
        float width = std::lerp(startWidth, endWidth, float(i) / float(vertices.size()));
        Vector3 aside = Vector3(-along.z, 0, along.x) * (width / 2 / std::max(glm::length(along), 0.001f));
        auto next = uint32_t(mesh.vertices.size());
        for (Vector3 side : {aside, -aside})
            mesh.vertices.push_back({.position = at(i) + side + Vector3(0, 0.15f, 0), .color = color});
        if (i > 0)
            part.indices.insert(part.indices.end(), {next - 2, next - 1, next, next, next - 1, next + 1});
    }
}

static std::shared_ptr<Mesh> LineMesh(const DesignMesh& design)
{
    auto mesh = std::make_shared<Mesh>("island lines");
    for (const DesignMesh::Island& island : design.islands)
    {
        for (const DesignMesh::River& river : island.rivers)
            AddBand(*mesh, design, river.vertices, {0.45f, 0.79f, 0.8f}, 0.4f, 1.1f);
        std::vector<int> closed = island.coastline;
        if (!closed.empty())
            closed.push_back(closed.front());
        AddBand(*mesh, design, closed, {0.93f, 0.97f, 0.92f}, 0.35f, 0.35f);
    }
    return mesh;
}

void MapDesigner::UpdateRenderingMesh()
{
    renderMesh->mesh(LandMesh(*ownMesh));
    lineMesh->mesh(LineMesh(*ownMesh));
    renderMesh->material(IslandMaterials::Land());
    lineMesh->material(IslandMaterials::Line());
}
