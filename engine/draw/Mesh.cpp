/*
 * Works out a mesh's bounds and its copy on the graphics card when they are first asked for, and
 * keeps both until Changed drops them. Editing the vertices or parts without that call leaves the
 * old results in use.
 */
#include "engine/draw/Mesh.h"

namespace engine
{

void Mesh::Changed()
{
    onCard.reset();
    measured.reset();
}

const Box& Mesh::bounds() const
{
    // Fixed bounds win and spare the walk over the vertices.
    if (fixedBounds)
        return *fixedBounds;
    if (!measured)
    {
        measured.emplace();
        for (const Vertex& vertex : vertices)
            measured->Include(vertex.position);
    }
    return *measured;
}

Mesh::Gpu& Mesh::gpu() const
{
    if (onCard)
        return *onCard;
    onCard = std::make_unique<Gpu>();
    using Type = VertexField::Type;
    onCard->buffer.Fields(Step::Vertex, sizeof(Vertex),
        {{0, 3, Type::Float, offsetof(Vertex, position)}, {1, 3, Type::Float, offsetof(Vertex, normal)},
            {2, 2, Type::Float, offsetof(Vertex, uv)}, {3, 4, Type::Float, offsetof(Vertex, uv2)},
            {4, 4, Type::Float, offsetof(Vertex, color)}});
    onCard->buffer.Fill(Step::Vertex, std::as_bytes(std::span(vertices)));
    std::vector<uint32_t> indices;
    for (const Part& part : parts)
    {
        // Parts share one index buffer, each noted as start and length: parts of 6 and 3 indices
        // become (0, 6) and (6, 3).
        onCard->parts.emplace_back(int(indices.size()), int(part.indices.size()));
        indices.insert(indices.end(), part.indices.begin(), part.indices.end());
    }
    onCard->buffer.Indices(indices);
    return *onCard;
}

} // namespace engine
