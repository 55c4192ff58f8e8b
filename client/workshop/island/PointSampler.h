#pragma once

#include "client/workshop/island/Random.h"
#include "engine/base/Math.h"

// Scatters points over the rectangle from (0, 0) to the size, as densely as no two of them being closer than the
// distance allows.
std::vector<engine::Vector2> ScatterPoints(engine::Vector2 size, float distance, Random& random);
