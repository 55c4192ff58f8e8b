#pragma once

#include "engine/event/Event.h"

class InstancedObject;

// What the views of world objects tell about themselves.
namespace ObjectEvents
{

using ArmsFrozenEvent = engine::Event<bool>;
using AboutToRecycleEvent = engine::Event<InstancedObject&>; // it is on its way back to its pool
using IntStateChanged = engine::Event<InstancedObject&, int>;

} // namespace ObjectEvents
