#pragma once

#include "engine/base/Math.h"

// Where on the screen the thing, animal or person of this name is that lies nearest to the middle; none when none is
// in sight, and while the own character still has something to do: its next deed would take the place of that one.
// "campfire" also finds "campfire.burning". For scripts that play by themselves.
std::optional<engine::Vector2> FindThing(const std::string& name);
