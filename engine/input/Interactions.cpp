/*
 * Decides from actuation and time when an action starts, performs and is canceled. An interaction
 * is called when its binding's controls change or a timeout comes due; it reads the phase from the
 * context to know where it stands, and reports through the same context. The two MakeInteraction
 * functions choose one by the action's kind or by name.
 */
#include "engine/input/Interactions.h"

#include "engine/input/InputControl.h"

namespace engine
{

static float PressPointOrDefault(float pressPoint)
{
    // A binding whose XML gives no press point arrives here with 0.
    return pressPoint > 0 ? pressPoint : InputControl::defaultPressPoint;
}

void Tap::Process(InputInteractionContext& context)
{
    bool down = context.IsActuated(PressPointOrDefault(pressPoint));
    float longest = duration > 0 ? duration : defaultTapTime;
    if (context.phase() == InputPhase::Waiting && down)
    {
        pressedAt = context.time();
        context.Started();
        // Needed to cancel a long press on time, since a key that is simply held sends no change.
        // Pressed at 1.0 with the default of 0.25, it cancels at the first check from 1.25 on.
        context.SetTimeout(longest);
    }
    else if (context.phase() == InputPhase::Started)
    {
        // The time is tested before the release, so a late release cancels even when the timeout
        // has not been handled yet.
        if (context.time() >= pressedAt + longest)
            context.Canceled();
        else if (!down)
            context.Performed(InputPhase::Waiting);
    }
}

float HoldWithCancel::pressPointOrDefault() const { return PressPointOrDefault(pressPoint); }

void HoldWithCancel::Process(InputInteractionContext& context)
{
    bool down = context.IsActuated(pressPointOrDefault());
    if (context.phase() == InputPhase::Waiting)
    {
        if (!down)
            return;
        m_TimePressed = context.time();
        context.Started();
        // The timeout brings the call that performs: pressed at 1.0 with the default of 0.4, that
        // is the first check from 1.4 on. The phase then stays started, so the later release still
        // cancels.
        context.SetTimeout(durationOrDefault());
    }
    else if (!down)
        context.Canceled();
    else if (context.phase() == InputPhase::Started && context.time() >= m_TimePressed + durationOrDefault())
        context.Performed(InputPhase::Started);
}

namespace
{

// Performs once per press. A trigger going from 0.6 to 0.9 reports nothing new, and falling below
// 0.5 cancels.
struct Press : InputInteraction
{
    void Process(InputInteractionContext& context) override
    {
        bool down = context.IsActuated(InputControl::defaultPressPoint);
        if (context.phase() == InputPhase::Waiting && down)
        {
            context.Started();
            context.Performed(InputPhase::Performed);
        }
        else if (context.phase() != InputPhase::Waiting && !down)
            context.Canceled();
    }
};

struct Follow : InputInteraction
{
    void Process(InputInteractionContext& context) override
    {
        // The smallest normal positive float, so that the slightest deflection counts. A limit of
        // 0 would count rest as actuated too.
        bool away = context.IsActuated(std::numeric_limits<float>::min());
        if (away && context.phase() == InputPhase::Waiting)
            context.Started();
        // Performs on each change away from rest: a stick going 0.2, 0.5, 0 starts and performs,
        // performs again, then cancels.
        if (away)
            context.Performed(InputPhase::Performed);
        else if (context.phase() != InputPhase::Waiting)
            context.Canceled();
    }
};

// Performs on every call, also on a return to rest. It never starts, so it never becomes the
// driver of its action.
struct Report : InputInteraction
{
    void Process(InputInteractionContext& context) override { context.Performed(InputPhase::Waiting); }
};

} // namespace

std::unique_ptr<InputInteraction> MakeInteraction(InputActionKind kind)
{
    switch (kind)
    {
        case InputActionKind::Button: return std::make_unique<Press>();
        case InputActionKind::Value: return std::make_unique<Follow>();
        case InputActionKind::Report: return std::make_unique<Report>();
    }
    return nullptr;
}

std::unique_ptr<InputInteraction> MakeInteraction(std::string_view name, float duration, float pressPoint)
{
    if (name == "Tap")
        return std::make_unique<Tap>(duration, pressPoint);
    if (name == "HoldWithCancel")
        return std::make_unique<HoldWithCancel>(duration, pressPoint);
    // The reader tests for this null to report an unknown name. Upper and lower case matter.
    return nullptr;
}

} // namespace engine
