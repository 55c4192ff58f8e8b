/*
 * Turns the food store into a wanted state and shows the slip that belongs to it. Ask notes the
 * wish and slides out a slip that is in view; OnFrame waits for that to end before SwitchTo brings
 * in the next one.
 */
#include "client/wings/status/HungerSlipController.h"

void HungerSlipController::Describe(engine::Fields& fields)
{
    fields(NAMED(slipImage, fullSprite, hungerySprite, starveSprite, hungerSound));
}

void HungerSlipController::Display(int foodStore, int foodCapacity, int delta)
{
    // With a capacity of 10, 4 or less is Starving, 5 to 8 Hungery and 9 Normal. A full store
    // changes the state only if something was eaten.
    if (foodStore < foodCapacity)
        Ask(foodStore <= 4 ? Starving : foodStore <= 8 ? Hungery : Normal);
    else if (delta > 0)
        Ask(Full);
}

void HungerSlipController::Ask(EState state)
{
    // The wish is stored in any case. No slide starts if it was wanted already, if no slip is out,
    // or if one is leaving.
    if (std::exchange(nextState, state) == state || currentState == Normal || sliding)
        return;
    sliding = true;
    Slide(0, 1, [this] { sliding = false; });
}

void HungerSlipController::OnFrame()
{
    if (nextState != currentState && !sliding)
        SwitchTo(nextState);
    // Full ends by itself after 2 on the clock; asking again in later frames does nothing, as
    // Normal is wanted by then.
    if (currentState == Full && clock().time() - startTime > 2)
        Ask(Normal);
    if (currentState == Starving && !hungerSound->playing())
        hungerSound->Play();
}

void HungerSlipController::SwitchTo(EState state)
{
    currentState = state;
    startTime = clock().time();
    slipImage->object().active(state != Normal);
    if (state == Normal)
        return;
    slipImage->sprite(state == Full ? fullSprite : state == Hungery ? hungerySprite : starveSprite);
    Slide(1, 0);
}

// From 0, in its place, to 1, above the upper edge.
void HungerSlipController::Slide(float from, float to, std::function<void()> done)
{
    engine::Element& slip = engine::Element::Of(*slipImage);
    tweens().Move<float>(
        *slipImage, from, to, 0.4, engine::Ease::CubicInOut,
        [&slip](float hidden) {
            // Halfway, at 0.5, a slip 60 high is moved by 30.
            slip.offset({0, hidden * slip.rectangle().height()});
        },
        std::move(done));
}
