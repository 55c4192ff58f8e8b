#pragma once

#include "engine/base/Standard.h"

namespace engine
{

// Owns one object of the graphics driver and counts it. An object that outlives the window went with it.
class GlHandle
{
public:
    enum class Kind
    {
        Buffer,
        VertexArray,
        Texture,
        Framebuffer,
        Program
    };

    GlHandle() = default;
    explicit GlHandle(Kind kind);
    GlHandle(GlHandle&& other) noexcept : kind(other.kind), context(other.context), name(std::exchange(other.name, 0))
    {
    }
    GlHandle& operator=(GlHandle&& other) noexcept
    {
        std::swap(kind, other.kind);
        std::swap(context, other.context);
        std::swap(name, other.name);
        return *this;
    }
    ~GlHandle();

    unsigned id() const { return name; }
    explicit operator bool() const { return name != 0; }

private:
    Kind kind = Kind::Buffer;
    int context = 0; // the window's number
    unsigned name = 0;
};

} // namespace engine
