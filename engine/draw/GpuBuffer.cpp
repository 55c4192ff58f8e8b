/*
 * Ties vertex, instance and index buffers to one vertex array, so that a draw call has only that
 * array to bind. Fields describes the layout of a step, after which Fill and Indices can replace
 * the data as often as needed. Each draw also reports its triangles to the counters in Graphics.
 */
#include "engine/draw/GpuBuffer.h"

#include "engine/draw/Gl.h"

namespace engine
{

namespace
{
GLenum Mode(Topology topology)
{
    constexpr GLenum modes[] = {GL_TRIANGLES, GL_LINE_STRIP, GL_LINES};
    return modes[int(topology)];
}
} // namespace

void GpuBuffer::Fields(Step step, int stride, std::initializer_list<VertexField> fields)
{
    // Instance data is optional, so its buffer is made here. Fill for that step relies on this
    // having run.
    if (step == Step::Instance && !instances)
        instances = GlHandle(GlHandle::Kind::Buffer);
    // The array records which buffer is bound at each pointer call below, so both must be bound
    // before the loop.
    glBindVertexArray(array.id());
    glBindBuffer(GL_ARRAY_BUFFER, (step == Step::Vertex ? vertices : instances).id());
    for (const VertexField& field : fields)
    {
        auto location = GLuint(field.location);
        auto* offset = reinterpret_cast<const void*>(intptr_t(field.offset));
        glEnableVertexAttribArray(location);
        if (field.type == VertexField::Type::Id)
            glVertexAttribIPointer(location, field.count, GL_UNSIGNED_INT, stride, offset);
        else if (field.type == VertexField::Type::Byte)
            glVertexAttribPointer(location, field.count, GL_UNSIGNED_BYTE, GL_TRUE, stride, offset);
        else
            glVertexAttribPointer(location, field.count, GL_FLOAT, GL_FALSE, stride, offset);
        // Divisor 1 moves the field on once per instance, 0 once per vertex.
        glVertexAttribDivisor(location, step == Step::Instance);
    }
}

void GpuBuffer::Fill(Step step, std::span<const std::byte> data)
{
    glBindBuffer(GL_ARRAY_BUFFER, (step == Step::Vertex ? vertices : instances).id());
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(data.size()), data.data(), GL_STREAM_DRAW);
}

void GpuBuffer::Indices(std::span<const uint32_t> values)
{
    if (!indices)
        indices = GlHandle(GlHandle::Kind::Buffer);
    // The index buffer's binding is part of the vertex array. Without this line it would land in
    // whichever array was current.
    glBindVertexArray(array.id());
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices.id());
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(values.size_bytes()), values.data(), GL_STATIC_DRAW);
}

void GpuBuffer::Draw(Topology topology, int first, int count) const
{
    glBindVertexArray(array.id());
    glDrawArrays(Mode(topology), first, count);
    Graphics::Counted(count / 3);
}

void GpuBuffer::DrawInstances(int verticesEach, int count) const
{
    glBindVertexArray(array.id());
    glDrawArraysInstanced(GL_TRIANGLE_STRIP, 0, verticesEach, count);
    // A strip of n vertices holds n - 2 triangles: 4 vertices and 10 instances count as 20.
    Graphics::Counted(int64_t(verticesEach - 2) * count);
}

void GpuBuffer::DrawIndexed(Topology topology, int first, int count, int instances) const
{
    glBindVertexArray(array.id());
    // GL takes the offset in bytes: first index 6 becomes 24.
    auto* offset = reinterpret_cast<const void*>(intptr_t(first) * intptr_t(sizeof(uint32_t)));
    glDrawElementsInstanced(Mode(topology), count, GL_UNSIGNED_INT, offset, instances);
    Graphics::Counted(int64_t(count / 3) * instances);
}

} // namespace engine
