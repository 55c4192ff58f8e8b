/*
 * Turns the movements of a binding's controls into started, performed and canceled events of its
 * action. Process filters changes, Run hands the interaction a short-lived context, and the
 * context sets the phase and raises the event the interaction asks for. Two things can silence a
 * context: the action's driver, when another binding is in progress, and the run counter, when a
 * callback has canceled this binding in the meantime.
 */
#include "engine/input/InputBinding.h"

#include "engine/base/Guarded.h"
#include "engine/input/InputActionMap.h"

namespace engine
{

// There must be at least one part, because trigger starts as the first and is used without a null
// test. The interaction is made from the stored member, as the argument has been moved from by
// then, so makeInteraction has to stay declared before interaction.
InputBinding::InputBinding(
    InputAction& action, InputBindingKind kind, std::vector<InputControl*> parts, MakeInteraction make)
    : action(action),
      bindingKind(kind),
      controls(std::move(parts)),
      makeInteraction(std::move(make)),
      interaction(makeInteraction()),
      trigger(controls.front())
{
}

InputBinding::InputBinding(InputAction& action, const InputBinding& other)
    : InputBinding(action, other.bindingKind, other.controls, other.makeInteraction)
{
    whileTyping = other.whileTyping;
}

bool InputBinding::IsLeftToTyping(const InputControl& control) const
{
    return !whileTyping && control.device() == "keyboard";
}

InputValue InputBinding::Value() const
{
    // A chord reads 0 once its modifier is up, so letting go of either part ends it.
    switch (bindingKind)
    {
        case InputBindingKind::Plain: return controls[0]->value;
        case InputBindingKind::Chord: return controls[1]->pressed() ? controls[0]->value : InputValue(0.0f);
        case InputBindingKind::Directions: break;
    }
    // Opposite keys cancel out. Up and right give (1, 1), shortened to about (0.71, 0.71) so that
    // diagonals are not stronger. The zero vector is returned as it is, since normalizing it would
    // divide by zero.
    auto held = [&](int part) { return controls[part]->pressed() ? 1.0f : 0.0f; };
    Vector2 direction(held(3) - held(2), held(0) - held(1));
    return direction == Vector2(0) ? direction : glm::normalize(direction);
}

void InputBinding::Process(InputControl& changed, double time)
{
    // The filter applies only before a start. Once the binding is in progress every change has to
    // get through, or a release could be missed.
    if (phase == InputPhase::Waiting && action.kind() != InputActionKind::Report)
    {
        // The button makes the chord, not a modifier that joins it later.
        if (bindingKind == InputBindingKind::Chord && &changed != controls[0])
            return;
        if (bindingKind == InputBindingKind::Plain && action.map.HasChordHeld(changed))
            return;
    }
    Run(changed, time);
}

void InputBinding::ProcessTimeout(double time)
{
    if (timeout && time >= *timeout)
    {
        // Cleared before the run, so that a new timeout set by the interaction is kept.
        timeout.reset();
        Run(*trigger, time);
    }
}

void InputBinding::Run(InputControl& changed, double time)
{
    trigger = &changed;
    InputInteractionContext context(*this, changed, time);
    interaction->Process(context);
}

void InputBinding::Cancel(double time)
{
    // Counted up first, so that a context still on the stack reports nothing more after this call.
    run++;
    timeout.reset();
    interaction->Reset();
    if (phase != InputPhase::Waiting)
        Raise(InputPhase::Canceled, *trigger, time);
}

void InputBinding::Raise(InputPhase reported, const InputControl& control, double time)
{
    InputContext context{action, reported, control, time, Value()};
    auto& event = reported == InputPhase::Started     ? action.started
                  : reported == InputPhase::Performed ? action.performed
                                                      : action.canceled;
    // Done before the listeners run: one that switches the map off then finds the binding waiting
    // and gets no second cancellation.
    if (reported == InputPhase::Canceled)
    {
        phase = InputPhase::Waiting;
        action.driver = nullptr;
    }
    Guarded(action.name(), [&] { event(context); });
}

InputInteractionContext::InputInteractionContext(InputBinding& binding, const InputControl& control, double time)
    : binding(binding), control(control), now(time), run(binding.run)
{
}

bool InputInteractionContext::current() const
{
    // Without a driver any binding of the action may report; the one that starts becomes the
    // driver.
    return run == binding.run && (!binding.action.driver || binding.action.driver == &binding);
}

InputPhase InputInteractionContext::phase() const { return binding.phase; }
bool InputInteractionContext::IsActuated(float pressPoint) const { return Actuation(binding.Value()) >= pressPoint; }

void InputInteractionContext::Started()
{
    if (!current())
        return;
    binding.phase = InputPhase::Started;
    binding.action.driver = &binding;
    binding.Raise(InputPhase::Started, control, now);
}

void InputInteractionContext::Performed(InputPhase next)
{
    if (!current())
        return;
    // Going back to waiting frees the action for its other bindings without a canceled event,
    // which is how a tap ends.
    binding.phase = next;
    if (next == InputPhase::Waiting)
    {
        binding.timeout.reset();
        binding.action.driver = nullptr;
    }
    binding.Raise(InputPhase::Performed, control, now);
}

void InputInteractionContext::Canceled()
{
    if (!current())
        return;
    // Raise clears the driver, without which the bindings below would fail current(). The first of
    // them to start becomes the driver and so keeps the rest silent.
    binding.timeout.reset();
    binding.Raise(InputPhase::Canceled, control, now);

    // Another key that is still held takes over: walking goes on when one of two keys for north is released.
    if (binding.action.kind() == InputActionKind::Value && binding.action.map.enabled())
        for (InputBinding& other : binding.action.allBindings)
            if (&other != &binding)
                other.Run(*other.trigger, now);
}

void InputInteractionContext::SetTimeout(double seconds)
{
    if (current())
        binding.timeout = now + seconds;
}

} // namespace engine
