/*
 * Copies the walk of a wearer to the input of the worn thing. Each change of parent drops the old
 * connection, listens to the new wearer and applies that one's present animation at once; Show
 * reduces it all to moving or idle.
 */
#include "client/objects/animation/WearablePassiveAnimationController.h"

#include "client/objects/people/HumanoidController.h"

void WearablePassiveAnimationController::Initialize(InstancedObject& root)
{
    isInitialized = true;
    Listen(root.onParentChanged, &WearablePassiveAnimationController::OnWearerChanged);
}

void WearablePassiveAnimationController::OnWearerChanged(InstancedObject&, const ParentChangesParams& change)
{
    // Comes first, or the thing would go on walking with the person who has just given it away.
    wearerAnimation.Disconnect();
    auto* wearer = dynamic_cast<HumanoidController*>(change.newParent);
    if (!wearer)
        return Show(EAnimType::ground, 0);
    wearerAnimation =
        wearer->onAnimationChanged.Add([this, wearer](IObject&, EAnimType type) { Follow(*wearer, type); });
    Follow(*wearer, wearer->currentAnimation());
}

void WearablePassiveAnimationController::Follow(HumanoidController& wearer, EAnimType type)
{
    float speed = wearer.speed();
    bool rides = type == EAnimType::riding || type == EAnimType::driving;
    // A rider's own type says nothing about the pace, so type and speed come from the mount: on a
    // standing animal the thing hangs still, on a running one it swings.
    if (auto* mount = rides ? dynamic_cast<InstancedObject*>(wearer.parent()) : nullptr)
    {
        auto* traveller = dynamic_cast<ITraveller*>(mount);
        type = mount->currentAnimation();
        speed = traveller ? traveller->speed() : 0;
    }
    Show(type, speed);
}

void WearablePassiveAnimationController::Show(EAnimType type, float speed)
{
    constexpr float slowestRun = 5;
    if (!input)
        return;
    bool moves = type == EAnimType::moving || type == EAnimType::running;
    // Speed 3 stays 3 when moving and becomes 5 when running; anything else is 0.
    input->Speed(!moves ? 0 : type == EAnimType::running ? std::max(speed, slowestRun) : speed);
    input->State(moves ? AnimInputController::AnimationType::Moving : AnimInputController::AnimationType::Idle);
}
