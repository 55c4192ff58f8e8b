#pragma once

#include "engine/base/Math.h"

// Where on the screen one can click on the thing, animal or person of this name that lies nearest to the middle. None
// when none can be hit, and while the own character still has something to do: its next deed would take the place of
// that one. "campfire" also finds "campfire.burning", and "self" the own character. For scripts that play by
// themselves.
std::optional<engine::Vector2> FindThing(const std::string& name);
