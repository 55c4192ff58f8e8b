/*
 * Turns a room's shape into one flat mesh and draws it over the floor with a material shared by
 * all instances. OnCreate has to run before SetRoom and SetVisible, as both use the renderer it
 * finds or adds. Room and visibility are independent of each other.
 */
#include "client/map/view/RoomInstanceVisualizer.h"

#include "engine/draw/MeshShader.h"

using engine::Material;
using engine::MeshShader;

static const std::shared_ptr<Material>& RoomMaterial()
{
    static const auto material = []
    {
        auto made = std::make_shared<Material>();
        made->name = "room";
        made->shader = std::make_shared<MeshShader>(
            "room", MeshShader::Code{.pixels = "vec4 Paint() { return vec4(1.0, 0.92, 0.6, 1.0) * 0.3; }"});
        return made;
    }();
    return material;
}

void RoomInstanceVisualizer::OnCreate()
{
    renderer = Get<engine::MeshRenderer>();
    if (!renderer)
        renderer = &object().Add<engine::MeshRenderer>();
    renderer->material(RoomMaterial());
    renderer->sortingLayer(*engine::SortingLayer::Find("Floor"));
    renderer->sortingOrder(std::numeric_limits<int16_t>::max()); // over the floor that was built there
    renderer->enabled(ownVisible);
}

void RoomInstanceVisualizer::SetRoom(const Map::RoomInstance* room)
{
    // Without a room the mesh is taken away and the object stays where it was.
    renderer->mesh(room ? MakeMesh(*room) : nullptr);
    if (room)
        object().worldPosition({room->anchor.x, 0, room->anchor.y});
}

void RoomInstanceVisualizer::SetVisible(bool visible)
{
    ownVisible = visible;
    renderer->enabled(visible);
}

std::shared_ptr<engine::Mesh> RoomInstanceVisualizer::MakeMesh(const Map::RoomInstance& room)
{
    auto mesh = std::make_shared<engine::Mesh>("room mesh");
    std::map<std::pair<int, int>, uint32_t> known; // neighbours share their corners
    auto corner = [&](int x, int y)
    {
        // The index is taken before the vertex is added, so it is the place the new vertex will
        // get. Two cells side by side need 6 vertices instead of 8.
        auto [place, isNew] = known.try_emplace({x, y}, uint32_t(mesh->vertices.size()));
        if (isNew)
            mesh->vertices.push_back({.position = {float(x) - 0.5f, 0, float(y) - 0.5f}});
        return place->second;
    };
    auto& triangles = mesh->parts.emplace_back().indices;
    for (int y = 0; y < Map::RoomInstance::shapeSize; y++)
        for (int x = 0; x < Map::RoomInstance::shapeSize; x++)
            if (room.Contains(x, y))
            {
                // Corners run from the south-west: a, b east of it, c opposite, d north. With the
                // half subtracted above, cell (0, 0) is centred on the room's anchor.
                uint32_t a = corner(x, y), b = corner(x + 1, y), c = corner(x + 1, y + 1), d = corner(x, y + 1);
                triangles.insert(triangles.end(), {a, d, c, a, c, b});
            }
    return mesh;
}
