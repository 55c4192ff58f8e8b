#pragma once

// For the source files of this folder only: the one place that brings in the GL headers.
#include <GLES3/gl3.h>

#include "engine/draw/GlHandle.h"
#include "engine/draw/Graphics.h"

namespace engine
{
void ShaderCompiled(); // the driver keeps its compiler for a while, see Graphics.cpp
}
