/*
 * Translates a view's animation type and state name into animator parameters. Initialize listens
 * to both events and then calls both handlers itself, so the animator starts out right; isMoving
 * and last remember what was told before.
 */
#include "client/objects/animation/StateBasedAnimController.h"

#include "client/objects/InstancedObject.h"

void StateBasedAnimController::StateControl::Describe(engine::Fields& fields)
{
    fields("state", stateName);
    fields("parameter", paramName);
    fields("trigger", isTrigger);
}

void StateBasedAnimController::Describe(engine::Fields& fields)
{
    fields("control", controls);
    fields("startMoving", onStartMoving);
    fields("stopMoving", onStopMoving);
}

void StateBasedAnimController::Initialize(InstancedObject& root)
{
    animator = Get<engine::Animator>();
    // Without an animator nothing is listened to and initialized() stays false, so the handlers
    // can count on having one.
    if (!animator)
        return;
    isInitialized = true;
    Listen(root.onAnimationChanged, &StateBasedAnimController::OnAnimStateSet);
    Listen(root.onStateChanged, &StateBasedAnimController::OnStateChanged);
    OnAnimStateSet(root, root.currentAnimation());
    OnStateChanged(root, {});
}

void StateBasedAnimController::OnAnimStateSet(IObject&, EAnimType type)
{
    bool moves = type == EAnimType::moving || type == EAnimType::running;
    animator->SetBool("is_moving", moves);
    // The events fire only on a change: from moving to running neither is called.
    if (std::exchange(isMoving, moves) != moves)
        (moves ? onStartMoving : onStopMoving)();
}

void StateBasedAnimController::OnStateChanged(IObject& view, const std::string&)
{
    if (last && !last->isTrigger)
        animator->SetBool(last->paramName, false);
    last = nullptr;
    for (const StateControl& control : controls)
        if (control.stateName == view.fullName() && animator->FindParameter(control.paramName) >= 0)
        {
            // The first control that matches wins, and those whose parameter the animator lacks
            // are passed over. The pointer goes into controls, so that list mustn't change while
            // last is set.
            last = &control;
            animator->SetFloat(control.paramName, 1);
            return;
        }
}

void StateBasedAnimController::ResetInstance()
{
    if (last && !last->isTrigger && animator)
        animator->SetBool(last->paramName, false);
    last = nullptr;
    // Forgets the walk without calling onStopMoving.
    isMoving = false;
}
