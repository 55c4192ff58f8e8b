#pragma once

#include "engine/draw/Shader.h"

// Blends the biomes of a tile's five samples, with frayed borders, and sinks the ground where there is water.
std::shared_ptr<const engine::Shader> MakeGroundShader();
// The ground in one colour, `_BaseColor`.
std::shared_ptr<const engine::Shader> MakeSimpleGroundShader();
