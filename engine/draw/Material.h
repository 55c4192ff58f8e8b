#pragma once

#include "engine/draw/Graphics.h"
#include "engine/draw/Shader.h"

namespace engine
{

// How a surface looks: a shader, its values and how its pixels meet the others. Copy one to change it alone.
struct Material
{
    std::string name;
    std::shared_ptr<const Shader> shader;
    ShaderValues values;
    DrawState state;
};

} // namespace engine
