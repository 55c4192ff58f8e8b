#pragma once

#include "engine/draw/Shader.h"

enum class WaterLook
{
    Plain,
    Refraction // shows the ground below, so it needs the late copies of the camera before
};

// The surface of the water, with waves, a current and foam at the shore.
std::shared_ptr<const engine::Shader> MakeWaterShader(WaterLook look);
