#pragma once

#include "engine/draw/Shader.h"

enum class GroundLook
{
    Plain,  // for tiles with one biome, which are the most by far
    Blended // the biomes of a tile's five samples, with frayed borders
};

// The ground, sunk where there is water.
std::shared_ptr<const engine::Shader> MakeGroundShader(GroundLook look);
// The ground in one colour, `_BaseColor`.
std::shared_ptr<const engine::Shader> MakeSimpleGroundShader();
