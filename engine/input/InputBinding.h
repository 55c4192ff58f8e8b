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
    using MakeInteraction = std::function<std::unique_ptr<InputInteraction>()>;
    InputBinding(
        InputAction& action, InputBindingKind kind, std::vector<InputControl*> parts, MakeInteraction makeInteraction);
    InputBinding(InputAction& action, const InputBinding& other); // the same for another action

    // Whether its keys also count while the player writes a text. Others belong to the text then.
    bool whileTyping = false;

    InputBindingKind kind() const { return bindingKind; }
    const std::vector<InputControl*>& parts() const { return controls; } // in the order given at the kinds
    InputValue Value() const;

private:
    friend class InputActionMap;
    friend class InputInteractionContext;

    void Process(InputControl& changed, double time);
    void ProcessTimeout(double time);
    void Run(InputControl& changed, double time);
    bool IsLeftToTyping(const InputControl& control) const;
    // Back to waiting, telling listeners when something was in progress.
    void Cancel(double time);
    void Raise(InputPhase phase, const InputControl& control, double time);

    InputAction& action;
    InputBindingKind bindingKind;
    std::vector<InputControl*> controls;
    MakeInteraction makeInteraction;
    std::unique_ptr<InputInteraction> interaction;

    InputPhase phase = InputPhase::Waiting;
    InputControl* trigger; // the part that moved last
    std::optional<double> timeout;
    int run = 0; // grows when the binding is cancelled from outside
};

} // namespace engine
