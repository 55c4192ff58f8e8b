#pragma once

#include "engine/input/InputAction.h"
#include "engine/input/InputInteraction.h"

namespace engine
{

// The interactions that a binding can name in its "interaction" attribute. A duration or press point that is
// not above 0 means the default.

// Performs on release when the press was short; a longer one cancels.
class Tap : public InputInteraction
{
public:
    static constexpr float defaultTapTime = 0.25f;

    Tap(float duration, float pressPoint) : duration(duration), pressPoint(pressPoint) {}
    void Process(InputInteractionContext& context) override;
    void Reset() override { pressedAt = 0; }

private:
    float duration, pressPoint;
    double pressedAt = 0;
};

// Performs once the control was held for the duration, and cancels on every release.
class HoldWithCancel : public InputInteraction
{
public:
    static constexpr float defaultHoldTime = 0.4f;

    HoldWithCancel(float duration, float pressPoint) : duration(duration), pressPoint(pressPoint) {}
    void Process(InputInteractionContext& context) override;
    void Reset() override { m_TimePressed = 0; }

    float durationOrDefault() const { return duration > 0 ? duration : defaultHoldTime; }
    float pressPointOrDefault() const;

private:
    float duration, pressPoint;
    double m_TimePressed = 0;
};

// How an action of this kind reacts to a binding that names no interaction.
std::unique_ptr<InputInteraction> MakeInteraction(InputActionKind kind);
// None for an unknown name.
std::unique_ptr<InputInteraction> MakeInteraction(std::string_view name, float duration, float pressPoint);

} // namespace engine
