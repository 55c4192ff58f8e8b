#pragma once

#include "engine/event/Event.h"
#include "engine/input/InputBinding.h"

namespace engine
{

class InputActionMap;

enum class InputActionKind
{
    Button, // performed on the press, canceled on the release
    Value,  // performed at each movement away from rest, canceled back at rest
    Report, // performed at each movement; nothing to cancel. For positions and fingers
};

// What a callback learns: what happened, by which control, and its value.
struct InputContext
{
    const InputAction& action;
    InputPhase phase; // started, performed or canceled
    const InputControl& control;
    double time; // seconds of unscaled time
    InputValue value;

    template <typename T>
    const T& Value() const
    {
        return std::get<T>(value);
    }
};

// Something that a player can do, whatever key it lies on.
//     connection = map.Find("swap_hands")->performed.Add([](const InputContext& context) { ... });
class InputAction
{
public:
    InputAction(InputActionMap& map, std::string name, InputActionKind kind)
        : map(map), actionName(std::move(name)), actionKind(kind)
    {
    }

    const std::string& name() const { return actionName; }
    InputActionKind kind() const { return actionKind; }
    const std::deque<InputBinding>& bindings() const { return allBindings; }
    std::vector<const InputControl*> controls() const; // of all bindings, in order; empty when unbound

    Event<const InputContext&> started, performed, canceled;

private:
    friend class InputActionMap;
    friend class InputActionReader;
    friend class InputBinding;
    friend class InputInteractionContext;

    InputActionMap& map;
    std::string actionName;
    InputActionKind actionKind;
    std::deque<InputBinding> allBindings;
    const InputBinding* driver = nullptr; // the binding in progress; the others wait for it to end
};

} // namespace engine
