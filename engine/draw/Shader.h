#pragma once

#include "engine/draw/GlHandle.h"
#include "engine/draw/ObjectValues.h"
#include "engine/draw/WindowBound.h"

namespace engine
{

// A program of the graphics card: GLSL ES 3.00 for the vertices and the pixels, without the version line.
// Each keyword is defined in both, so that one text serves several variants.
// It is compiled when first used, so shaders and materials can be made without a window.
class Shader
{
public:
    Shader(std::string_view name, std::string_view vertexCode, std::string_view fragmentCode,
        const std::vector<std::string>& keywords = {});

    bool valid() const; // a mistake in the code is logged; drawing with it shows nothing

    ObjectValues objectValues;         // for sprites, see SpriteShader
    std::shared_ptr<const Shader> ids; // writes numbers in place of colours; without it nothing can be picked

    // Makes it the current program. Each value it names is taken from the first that has it: the sources in
    // their order, then the global ones; else it is zero, or white for a texture.
    void Use(std::initializer_list<const ShaderValues*> sources) const;

    static ShaderValues& globals(); // seen by every shader

    // A draw call can hold things with different textures: each says by `slot` which one `Texel(uv)` reads.
    static constexpr int slotCount = 8, firstSlot = 8;
    static const char* const texelCode;

private:
    struct Input
    {
        std::string name;
        int location;
        unsigned type;
        int unit; // of textures
    };

    struct Program
    {
        GlHandle handle{GlHandle::Kind::Program};
        bool linked = false;
        std::vector<Input> inputs;
    };
    const Program& Prepare() const;

    std::string name, vertexCode, fragmentCode;
    mutable WindowBound<Program> program;
};

} // namespace engine
