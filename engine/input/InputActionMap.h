#pragma once

#include "engine/input/InputAction.h"

namespace engine
{

// A group of actions that is switched on and off as one. While a chord of the map is held, its button does not
// trigger the plain bindings of the same button.
class InputActionMap
{
public:
    explicit InputActionMap(std::string name) : mapName(std::move(name)) {}
    InputActionMap(const InputActionMap& other);

    const std::string& name() const { return mapName; }
    const std::deque<InputAction>& actions() const { return allActions; }
    InputAction* Find(std::string_view name); // none for an unknown name

    bool enabled() const { return isEnabled; }
    void Enable() { isEnabled = true; } // what is held already counts from its next press
    void Disable();                     // whatever is in progress is canceled, inside this call

private:
    friend class Input;
    friend class InputActionReader;
    friend class InputBinding;

    void Process(InputControl& changed, double time, bool typing);
    void LeaveKeysToTyping();
    void ProcessTimeouts(double time);
    void CancelAll();
    bool HasChordHeld(const InputControl& button) const;

    std::string mapName;
    std::deque<InputAction> allActions;
    bool isEnabled = false;
    double now = 0;
};

} // namespace engine
