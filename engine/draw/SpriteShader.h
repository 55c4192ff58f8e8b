#pragma once

#include "engine/draw/Shader.h"

namespace engine
{

// A shader for sprites in the world. The code defines `vec4 Paint(vec2 uv, vec4 color)` and may use `Texel(uv)`, the
// place in the world `world`, the place within the sprite `corner` (0 to 1 each) and the object values by name.
// Colours there are multiplied with their alpha. Pixels that stay clear write neither depth nor a picking id.
//
// More code may define `void Move(inout vec3 world, inout vec4 color)` for the four corners of each sprite. It knows
// `corner`, the place `origin` of the lower left one, and the object values.
class SpriteShader final : public Shader
{
public:
    SpriteShader(std::string_view name, std::string_view paintCode, ObjectValues objectValues = {},
        const std::vector<std::string>& keywords = {}, std::string_view moveCode = {});
};

} // namespace engine
