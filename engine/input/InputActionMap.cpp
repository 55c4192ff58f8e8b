/*
 * Passes control changes and the passing of time on to the bindings of one group of actions, and
 * cancels those bindings together. Process and ProcessTimeouts keep the time they were given in
 * now, because the canceling methods get no time of their own and still have to report one to the
 * listeners.
 */
#include "engine/input/InputActionMap.h"

namespace engine
{

InputActionMap::InputActionMap(const InputActionMap& other) : mapName(other.mapName)
{
    for (const InputAction& action : other.allActions)
    {
        // The action is built anew so that it refers to this map. Listeners, progress and the
        // enabled state are not taken over, so a copy starts switched off.
        InputAction& copy = allActions.emplace_back(*this, action.name(), action.kind());
        for (const InputBinding& binding : action.allBindings)
            copy.allBindings.emplace_back(copy, binding);
    }
}

InputAction* InputActionMap::Find(std::string_view name)
{
    auto found =
        std::find_if(allActions.begin(), allActions.end(), [&](auto& action) { return action.name() == name; });
    return found == allActions.end() ? nullptr : &*found;
}

void InputActionMap::Disable()
{
    // Cleared before the cancellations, so that their callbacks already see the map as off and a
    // Process loop further up the stack stops.
    isEnabled = false;
    CancelAll();
}

// A callback may switch the map off, so each step asks again.
void InputActionMap::Process(InputControl& changed, double time, bool typing)
{
    now = time;
    for (InputAction& action : allActions)
        for (InputBinding& binding : action.allBindings)
            if (isEnabled && !(typing && binding.IsLeftToTyping(changed)) &&
                std::find(binding.controls.begin(), binding.controls.end(), &changed) != binding.controls.end())
                binding.Process(changed, time);
}

void InputActionMap::ProcessTimeouts(double time)
{
    now = time;
    for (InputAction& action : allActions)
        for (InputBinding& binding : action.allBindings)
            binding.ProcessTimeout(time);
}

void InputActionMap::CancelAll()
{
    for (InputAction& action : allActions)
        for (InputBinding& binding : action.allBindings)
            binding.Cancel(now);
}

void InputActionMap::LeaveKeysToTyping()
{
    // Only what is in progress is canceled, judged by the part that moved last: a held key ends, a
    // held pad button goes on.
    for (InputAction& action : allActions)
        for (InputBinding& binding : action.allBindings)
            if (binding.phase != InputPhase::Waiting && binding.IsLeftToTyping(*binding.trigger))
                binding.Cancel(now);
}

bool InputActionMap::HasChordHeld(const InputControl& button) const
{
    // Testing the modifier is enough, since the button is the control that is changing. With a
    // chord of S and control, pressing S while control is held silences the plain binding of S.
    for (const InputAction& action : allActions)
        for (const InputBinding& binding : action.allBindings)
            if (binding.kind() == InputBindingKind::Chord && binding.controls[0] == &button &&
                binding.controls[1]->pressed())
                return true;
    return false;
}

} // namespace engine
