#pragma once

#include "engine/base/Standard.h"

namespace engine
{

class InputBinding;
class InputControl;

enum class InputPhase
{
    Waiting,
    Started,
    Performed,
    Canceled
};

// What an interaction sees of its binding, and how it reports.
class InputInteractionContext
{
public:
    InputInteractionContext(InputBinding& binding, const InputControl& control, double time);

    InputPhase phase() const; // waiting, started or performed
    double time() const { return now; }
    bool IsActuated(float pressPoint) const;

    void Started();
    void Performed(InputPhase next); // and how to go on: waiting for a new press, started or performed
    void Canceled();
    // Process is called again after so many seconds, unless the binding is back to waiting by then.
    void SetTimeout(double seconds);

private:
    bool current() const;

    InputBinding& binding;
    const InputControl& control;
    double now;
    int run; // of the binding; a callback that ends it, by switching the map off, silences this context
};

// Decides when the movements of a control start, perform and cancel an action. One lives in each binding.
class InputInteraction
{
public:
    virtual ~InputInteraction() = default;
    virtual void Process(InputInteractionContext& context) = 0;
    virtual void Reset() {}
};

} // namespace engine
