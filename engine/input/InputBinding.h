#pragma once

#include "engine/input/InputControl.h"
#include "engine/input/InputInteraction.h"

namespace engine
{

class InputAction;

enum class InputBindingKind
{
    Plain,      // one control
    Directions, // four buttons that make a vector: up, down, left, right
    Chord,      // a button that counts while a modifier is held: button, modifier
};

// One way to trigger an action.
class InputBinding
{
public:
    InputBinding(InputAction& action, InputBindingKind kind, std::vector<InputControl*> parts,
        std::unique_ptr<InputInteraction> interaction);

    InputBindingKind kind() const { return bindingKind; }
    const std::vector<InputControl*>& parts() const { return controls; } // in the order given at the kinds
    InputValue Value() const;

private:
    friend class InputActionMap;
    friend class InputInteractionContext;

    void Process(InputControl& changed, double time);
    void ProcessTimeout(double time);
    void Run(InputControl& changed, double time);
    // Back to waiting, telling listeners when something was in progress.
    void Cancel(double time);
    void Raise(InputPhase phase, const InputControl& control, double time);

    InputAction& action;
    InputBindingKind bindingKind;
    std::vector<InputControl*> controls;
    std::unique_ptr<InputInteraction> interaction;

    InputPhase phase = InputPhase::Waiting;
    InputControl* trigger; // the part that moved last
    std::optional<double> timeout;
    int run = 0; // grows when the binding is cancelled from outside
};

} // namespace engine
