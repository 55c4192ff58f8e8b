/*
 * Declares an event that hands its listeners a person by reference.
 */
#pragma once

#include "engine/event/Event.h"

class HumanoidController;

namespace InteractionEvents
{
using ObserveTargetPickedEvent = engine::Event<HumanoidController&>;
}
