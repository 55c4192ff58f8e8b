#pragma once

#include "engine/draw/Box.h"
#include "engine/draw/GpuBuffer.h"
#include "engine/draw/Texture.h"
#include "engine/draw/WindowBound.h"

namespace engine
{

// Points in space joined to triangles or lines. Fill it, then call Changed; it reaches the graphics card when it is
// first drawn. Share one mesh among all that look alike: with one material they take a single draw call.
class Mesh
{
public:
    struct Vertex
    {
        Vector3 position{0}, normal{0, 1, 0};
        Vector2 uv{0};
        Vector4 uv2{0};
        Color color;
    };
    struct Part
    {
        std::vector<uint32_t> indices;
        Topology topology = Topology::Triangles;
    };

    explicit Mesh(std::string name = {}) : name(std::move(name)) {}
    Mesh(const Mesh&) = delete;

    std::string name;
    std::vector<Vertex> vertices;
    std::vector<Part> parts;
    // Where a shader moves the vertices, set bounds that hold wherever they go. None: those of the vertices.
    std::optional<Box> fixedBounds;

    void Changed();
    const Box& bounds() const;
    uint32_t number() const { return serial; } // unique in the process

private:
    friend class DrawPass;

    struct Gpu
    {
        GpuBuffer buffer;
        std::vector<std::pair<int, int>> parts;
        // The objects of the last draw call, which seldom change from one frame to the next.
        std::shared_ptr<Texture> objects;
        std::vector<Vector4> uploaded;
    };
    Gpu& gpu() const;

    mutable WindowBound<Gpu> onCard;
    mutable std::optional<Box> measured;
    uint32_t serial = ++count;
    inline static uint32_t count = 0;
};

} // namespace engine
