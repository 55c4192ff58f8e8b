/*
 * Turns the state names of an object into triggers for the animator beside it. Initialize
 * subscribes to later changes and applies the present state at once, since no event comes for that
 * one. After an "Idle" trigger OnFrame counts down a random time to each "Idle2".
 */
#include "client/wings/views/ScorpiderAnimController.h"

#include "client/objects/InstancedObject.h"
#include "client/objects/animation/RandomBetween.h"

void ScorpiderAnimController::Initialize(InstancedObject& root)
{
    animator = Get<engine::Animator>();
    if (!animator)
        return;
    Listen(root.onStateChanged, &ScorpiderAnimController::OnStateChanged);
    OnStateChanged(root, root.state());
}

void ScorpiderAnimController::OnStateChanged(IObject&, const std::string& state)
{
    static const std::map<std::string, const char*, std::less<>> triggers{{"net", ""}, {"spinning", "Spin"},
        {"up_to_cricket", "Up"}, {"up_to_net", "Up"}, {"down", "Down"}, {"cocoon", "Idle"}, {"default", "Idle"}};
    // This comes before the lookup, so an unknown state also ends the countdown, though it leaves
    // the animation alone.
    untilIdle2.reset();
    auto found = triggers.find(state);
    if (found == triggers.end())
        return;
    const std::string_view trigger = found->second;
    object().scale(engine::Vector3(trigger.empty() ? 0 : 1));
    animator->SetTrigger(trigger);
    if (trigger == "Idle")
        Sit();
}

void ScorpiderAnimController::Sit()
{
    if (idle2Time.max > 0)
        untilIdle2 = RandomBetween(idle2Time.min, idle2Time.max);
}

void ScorpiderAnimController::OnFrame()
{
    // With 0.5 seconds left and frames of 0.2 the rest goes 0.3, 0.1, -0.1, and the third frame
    // sets the trigger and draws a new time.
    if (!untilIdle2 || (*untilIdle2 -= clock().delta()) > 0)
        return;
    animator->SetTrigger("Idle2");
    Sit();
}

void ScorpiderAnimController::ResetInstance()
{
    object().active(true);
    untilIdle2.reset();
}
