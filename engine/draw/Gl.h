#pragma once

// For the source files of this folder only: the one place that brings in the GL headers.
#include <GLES3/gl3.h>

#include "engine/draw/GlHandle.h"
#include "engine/draw/Graphics.h"
