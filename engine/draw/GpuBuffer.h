#pragma once

#include "engine/draw/GlHandle.h"

namespace engine
{

// One value of each vertex, or of each instance, as the shader's `layout(location = n) in` reads it.
struct VertexField
{
    enum class Type
    {
        Float,
        Byte,
        Id
    }; // Byte: 0 to 255 read as 0 to 1

    int location, count;
    Type type;
    int offset;
};

enum class Step
{
    Vertex,
    Instance
};
enum class Topology
{
    Triangles,
    LineStrip,
    Lines
};

// Vertices and, if wanted, instances and indices on the graphics card, ready for a draw call.
class GpuBuffer
{
public:
    // Says what `data` below will hold; once for each step, before the first draw.
    void Fields(Step step, int stride, std::initializer_list<VertexField> fields);
    void Fill(Step step, std::span<const std::byte> data);
    void Indices(std::span<const uint32_t> indices);

    // With the shader, textures and state that are current.
    void Draw(Topology topology, int first, int count) const;
    void DrawInstances(int verticesEach, int count) const; // as triangle strips, without indices
    void DrawIndexed(Topology topology, int first, int count, int instances = 1) const;

private:
    GlHandle array{GlHandle::Kind::VertexArray};
    GlHandle vertices{GlHandle::Kind::Buffer}, instances, indices;
};

} // namespace engine
