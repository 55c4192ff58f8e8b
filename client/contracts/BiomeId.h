#pragma once

#include "engine/base/Standard.h"

namespace zell::data
{
enum class BiomeId : int8_t; // source files that name a biome include schema/Messages.h
}

namespace Map
{
using BiomeId = zell::data::BiomeId;
}
