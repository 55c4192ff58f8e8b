#pragma once

#include "engine/draw/Shader.h"

namespace engine
{

// A shader for meshes. All objects with one mesh and material share a draw call; their values lie in a texture, so
// there may be many of them.
class MeshShader final : public Shader
{
public:
    struct Code
    {
        // What the vertices tell the pixels: "PASSED vec4 blend;"
        std::string passed;
        // May define `vec3 Place(vec3 world)`, with MOVES_VERTICES before it, which moves a vertex and fills what is
        // passed. It can use position, normal, uv, uv2 and color.
        std::string vertices;
        // Defines `vec4 Paint()`, multiplied with alpha. It can use world, normal, uv, uv2 and color.
        std::string pixels;
    };
    MeshShader(std::string_view name, const Code& code, ObjectValues objectValues = {},
        const std::vector<std::string>& keywords = {});

    static constexpr int matrixVectors = 3; // come before an object's own values
    static constexpr int objectsWidth = 1024;
};

} // namespace engine
