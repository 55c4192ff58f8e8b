/*
 * Keeps the AnimInputControllers below it in step with one view. Initialize gathers them, listens
 * to the view's events and applies its present state at once; after that, OnAnimStateSet turns
 * each EAnimType into a speed, a state or a trigger for them. A person also passes on what its
 * arms, a held baby and the heat do. When the view comes to rest, Rest starts a routine that
 * triggers the second idle at random intervals, or notes in runIdle2OnEnable that OnEnable has to
 * start it.
 */
#include "client/objects/animation/AnimTemplateClipController.h"

#include "client/contracts/IRidable.h"
#include "client/objects/animation/RandomBetween.h"
#include "client/objects/people/HumanoidController.h"

using AnimationType = AnimInputController::AnimationType;

void AnimTemplateClipController::Describe(engine::Fields& fields)
{
    fields("idle2Min", idle2Time.min);
    fields("idle2Max", idle2Time.max);
}

void AnimTemplateClipController::OnStart()
{
    if (auto* view = Get<InstancedObject>())
        Initialize(*view);
}

void AnimTemplateClipController::Initialize(InstancedObject& instance)
{
    // Both OnStart and a direct call can lead here; a second pass would add every input and every
    // listener twice.
    if (initialized())
        return;
    owningInstance = &instance;
    object().ForEach<AnimInputController>(
        engine::Inactive::Include, [this](AnimInputController& input) { AddInputController(input); });
    Listen(instance.onAnimationChanged, &AnimTemplateClipController::OnAnimStateSet);
    OnAnimStateSet(instance, instance.currentAnimation());
    if (auto* person = dynamic_cast<HumanoidController*>(&instance))
        Follow(*person);
}

void AnimTemplateClipController::Follow(HumanoidController& person)
{
    // Makes a listener from a setter. The inner lambda copies the member pointer, since it
    // outlives this call.
    auto pass = [this](void (AnimInputController::*set)(bool))
    { return [this, set](bool value) { ForEachInput([&](AnimInputController& input) { (input.*set)(value); }); }; };
    Listen(person.bothArmFrozenEvent, pass(&AnimInputController::IsCarrying));
    Listen(person.mainArmFrozenEvent, pass(&AnimInputController::IsMainCarrying));
    Listen(person.offArmFrozenEvent, pass(&AnimInputController::IsOffCarrying));
    Listen(person.holdBabyEvent, pass(&AnimInputController::IsBabyCarrying));
    Listen(person.heatAnimStateChanged, &AnimTemplateClipController::OnHeatAnimStateChanged);
}

void AnimTemplateClipController::OnHeatAnimStateChanged(InstancedObject&, int state)
{
    ForEachInput(
        [&](AnimInputController& input)
        {
            input.IsShivering(state < 0);
            input.IsPanting(state > 0);
        });
}

void AnimTemplateClipController::OnAnimStateSet(IObject&, EAnimType type)
{
    constexpr float slowestRun = 5;
    // The old routine has to end before the new state is applied, or a walking figure would go on
    // stretching and a second rest would run two loops.
    idleRoutine.Stop();
    runIdle2OnEnable = false;
    const auto* person = dynamic_cast<HumanoidController*>(owningInstance);
    auto* traveller = dynamic_cast<ITraveller*>(owningInstance);
    float speed = traveller ? traveller->speed() : 0;
    bool rests = false;

    ForEachInput(
        [&](AnimInputController& input)
        {
            input.IsHeld(type == EAnimType::held);
            switch (type)
            {
                case EAnimType::moving:
                case EAnimType::running:
                    // A run never goes below 5, which is also the default runSpeedThreshold of the
                    // inputs: at speed 3, moving hands on 3 and running 5.
                    input.Speed(type == EAnimType::running ? std::max(speed, slowestRun) : speed);
                    input.State(AnimationType::Moving);
                    break;
                case EAnimType::eating:
                // Eating, drinking and doing only fire a trigger; speed and state stay as the type
                // before left them.
                case EAnimType::drinking: input.TriggerEatAction(person && person->eatsFromBackHand()); break;
                // Whatever isn't a person counts as having a tool, so only a person with an empty
                // front hand is bare-handed.
                case EAnimType::doing: input.TriggerUsingToolAction(!person || person->heldObject()); break;
                case EAnimType::riding: Ride(input, AnimationType::Riding); break;
                case EAnimType::driving: Ride(input, AnimationType::Driving); break;
                default:
                    input.Speed(0);
                    input.State(AnimationType::Idle);
                    // Somebody who is held stands idle too, but doesn't stretch.
                    rests = type != EAnimType::held;
            }
        });
    if (rests)
        Rest();
}

void AnimTemplateClipController::Ride(AnimInputController& input, AnimationType state) const
{
    // The speed is that of the mount, not of the rider. Without a parent both casts give null, so
    // the speed is 0 and the back legs are hidden.
    IObject* mount = owningInstance->parent();
    auto* traveller = dynamic_cast<ITraveller*>(mount);
    auto* ridable = mount ? mount->As<Data::IRidable>() : nullptr;
    input.Speed(traveller ? traveller->speed() : 0);
    input.HideBackLegs(!ridable || ridable->hideRidersBacklegs());
    input.State(state);
    if (ridable)
        input.ResetTimeToCurrentStateBeginning();
}

// --- The second way to stand about

void AnimTemplateClipController::Rest()
{
    if (idle2Time.max <= 0)
        return;
    if (activeAndEnabled())
        idleRoutine = Start(StretchNowAndThen());
    else
        runIdle2OnEnable = true;
}

void AnimTemplateClipController::OnEnable()
{
    // The note is cleared before Rest runs, because Rest may set it again.
    if (std::exchange(runIdle2OnEnable, false))
        Rest();
}

engine::Routine AnimTemplateClipController::StretchNowAndThen()
{
    // The loop has no end of its own; stopping idleRoutine ends it. It waits first, so nobody
    // stretches the moment he comes to rest, and draws a new pause each round.
    for (;;)
    {
        co_await engine::Seconds(RandomBetween(idle2Time.min, idle2Time.max));
        ForEachInput([](AnimInputController& input) { input.TriggerIdle2(); });
    }
}
