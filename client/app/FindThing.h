#pragma once

#include "engine/base/Math.h"

// Where on the screen the thing, animal or person of this name is that lies nearest to the middle; none when none is
// in sight. "campfire" also finds "campfire.burning". For scripts that play by themselves.
std::optional<engine::Vector2> FindThing(const std::string& name);
