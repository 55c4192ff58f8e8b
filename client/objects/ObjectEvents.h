#pragma once

#include "client/contracts/EAnimType.h"
#include "engine/base/Math.h"
#include "engine/event/Event.h"

struct ISelectableObject;
class InstancedObject;

// What the views of world objects tell about themselves.
namespace ObjectEvents
{

using ArmsFrozenEvent = engine::Event<bool>;
using AboutToRecycleEvent = engine::Event<InstancedObject&>; // it is on its way back to its pool
using AnimEvent = engine::Event<EAnimType>;
using SelectionChanged = engine::Event<ISelectableObject*>; // none: nothing is selected
using BoolStateChanged = engine::Event<InstancedObject&, bool>;
using AnimatableBoolStateChanged = engine::Event<InstancedObject&, bool, bool>; // the value, whether to animate it
using IntStateChanged = engine::Event<InstancedObject&, int>;
using HoldingChanged = engine::Event<InstancedObject&>; // what it holds or shows has changed
using ColorCoatingChanged = engine::Event<InstancedObject&, engine::Color, engine::Color>; // base coat, top coat

} // namespace ObjectEvents
