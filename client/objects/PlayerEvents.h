#pragma once

#include "client/protocol/changes/HumanoidStatus.h"
#include "engine/event/Event.h"

struct IObject;
class HumanoidController;

// What views, managers and the interface tell each other about characters.
namespace PlayerEvents
{

using PlayerHeldObjectChangeEvent = engine::Event<HumanoidController&, IObject*>; // none: the hand is empty
using PlayerActionSoundEvent = engine::Event<IObject&, uint32_t, float>;          // where, which sound, how loud
using PlayerAgeChangeEvent = engine::Event<HumanoidController&, int>;
using PlayerSpouseChangeEvent = engine::Event<HumanoidController&, uint64_t>;
using PlayerTeleportingEvent = engine::Event<HumanoidController&, bool>;
using SetDeathReasonEvent = engine::Event<float, Protocol::Changes::HumanoidStatus::DeathReason>; // at which age, why

} // namespace PlayerEvents
