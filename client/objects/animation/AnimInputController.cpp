/*
 * Translates a body's state and speeds into animator parameters. The setters store the wanted
 * value and call Apply, which compares it with what was last sent and passes on only what differs;
 * a new state goes through EnterState. Shivering and panting are kept aside, since they show only
 * while idle. After the frame, RubArms moves the arm bones itself, using the rig found in
 * OnCreate.
 */
#include "client/objects/animation/AnimInputController.h"

#include "client/objects/animation/RandomBetween.h"
#include "client/objects/people/ObjectRigController.h"
#include "engine/scene/EnumNames.h"

using engine::SceneObject;

void AnimInputController::Describe(engine::Fields& fields)
{
    fields("runFrom", runSpeedThreshold);
    fields("walkSpeed", walkAnimSpeedScaler);
    fields("runSpeed", runAnimSpeedScaler);
    fields("ridingSpeed", ridingAnimSpeedScaler);
    fields("randomStart", randomStartOffsetMax);
    fields.Operation("SetState", &AnimInputController::SetStateFromString);
}

void AnimInputController::OnCreate()
{
    rigController = Get<ObjectRigController>();
    Apply();
}

// Bodies hear what they should do before they are first shown.
engine::Animator* AnimInputController::animator()
{
    if (!ownAnimator)
        ownAnimator = Get<engine::Animator>();
    return ownAnimator.get();
}

void AnimInputController::SetBool(std::string_view name, bool value)
{
    if (animator())
        ownAnimator->SetBool(name, value);
}

void AnimInputController::SetFloat(std::string_view name, float value)
{
    if (animator())
        ownAnimator->SetFloat(name, value);
}

void AnimInputController::Trigger(std::string_view name)
{
    if (animator())
        ownAnimator->SetTrigger(name);
}

// --- What it does

void AnimInputController::State(AnimationType value)
{
    state = value;
    Apply();
}

void AnimInputController::SetStateFromString(const std::string& name)
{
    // A name that matches no AnimationType leaves the state as it was.
    if (auto value = engine::EnumNames<AnimationType>::Find(name))
        State(*value);
}

void AnimInputController::Speed(float value)
{
    ownSpeed = value;
    Apply();
}

void AnimInputController::AnimationSpeed(float value)
{
    animationSpeed = value;
    Apply();
}

void AnimInputController::Apply()
{
    // Leaving before the comparisons matters: the sent values stay old, so whatever was asked for
    // without an animator is still sent by a later Apply.
    if (!animator())
        return;
    // Idle bodies vary by up to 5 percent so that a group does not move in step. A speed of 2
    // becomes something from 1.9 to 2.1.
    if (std::exchange(currentAnimationSpeed, animationSpeed) != animationSpeed)
        SetFloat("AnimationSpeedMultiplier",
            animationSpeed * (state == AnimationType::Idle ? RandomBetween(0.95f, 1.05f) : 1));
    if (std::exchange(currentSpeed, ownSpeed) != ownSpeed)
    {
        SetFloat("SpeedMultiplier", ownSpeed);
        SetFloat("WalkSpeedMultiplier", walkAnimSpeedScaler * ownSpeed);
        SetFloat("RunSpeedMultiplier", runAnimSpeedScaler * ownSpeed);
        SetFloat("RidingSpeedMultiplier", ridingAnimSpeedScaler * ownSpeed);
        // Compares the plain speed, not the scaled one, and a speed exactly at the threshold still
        // walks.
        SetBool("isRunning", ownSpeed > runSpeedThreshold);
    }
    if (std::exchange(currentState, state) != state)
        EnterState();
}

void AnimInputController::EnterState()
{
    // Marks that no state has been sent yet, so there is nothing to tell the animator.
    if (state == AnimationType::Uninitialized)
        return;
    bool idle = state == AnimationType::Idle;
    if (idle)
        SetFloat("StartOffset", RandomBetween(0, 1) * randomStartOffsetMax);
    // Sent again even if the speed is unchanged, because the variation belongs to idling alone and
    // has to go or come with the state.
    SetFloat("AnimationSpeedMultiplier", animationSpeed * (idle ? RandomBetween(0.95f, 1.05f) : 1));
    SetBool("isMoving", state == AnimationType::Moving);
    SetBool("isRiding", state == AnimationType::Riding);
    SetBool("isDriving", state == AnimationType::Driving);
    // The flags are combined with idle here, so walking off ends the shivering on screen, and
    // idling again brings it back without another call to IsShivering.
    SetBool("isShivering", idle && shivering);
    SetBool("isPanting", idle && panting);
    if (idle || state == AnimationType::Moving)
        HideBackLegs(false);
}

void AnimInputController::TriggerIdle2()
{
    // Checks the state already sent rather than the wanted one, so the trigger does not reach an
    // animator that has yet to be told to idle.
    if (currentState == AnimationType::Idle)
        Trigger("Idle2");
}

void AnimInputController::ResetTimeToCurrentStateBeginning()
{
    if (animator() && ownAnimator->activeAndEnabled())
        ownAnimator->Restart();
}

void AnimInputController::ResetInstance()
{
    ownSpeed = 0;
    state = AnimationType::Idle;
    // Differs from Idle on purpose, which makes Apply enter the idle state and send its flags
    // again even if the body was idle before.
    currentState = AnimationType::Uninitialized;
    Apply();
}

// --- Cold and heat

void AnimInputController::IsShivering(bool value)
{
    // A new rhythm is drawn only when shivering begins; repeated calls with true keep the present
    // one, so the arm does not jump.
    if (!std::exchange(shivering, value) && value)
        rubPeriod = RandomBetween(0.25f, 0.35f);
    if (state == AnimationType::Idle)
        SetBool("isShivering", value);
}

void AnimInputController::IsPanting(bool value)
{
    panting = value;
    if (state == AnimationType::Idle)
        SetBool("isPanting", value);
}

void AnimInputController::OnAfterFrame()
{
    if (rigController)
        RubArms();
}

// Who shivers with free hands rubs an arm.
void AnimInputController::RubArms()
{
    const ObjectRigController& rig = *rigController;
    // A bone that the rig lacks counts as free, and one with something attached does not.
    auto isFree = [](const engine::Ref<SceneObject>& bone) { return !bone || bone->children().empty(); };
    bool rubs =
        state == AnimationType::Idle && shivering && isFree(rig.frontHand) && isFree(rig.backHand) && isFree(rig.body);
    if (rubs && rig.frontLowerArm)
    {
        float part = float(std::fmod(clock().time(), rubPeriod)) / rubPeriod;
        engine::Vector3 angles = rig.frontLowerArm->angles();
        // Swings evenly between 80 and 100 degrees: part 0 gives 80, 0.5 gives 100, and close to 1
        // it is back near 80. The other two angles are left alone.
        angles.z = 100 - 20 * std::abs(1 - 2 * part);
        rig.frontLowerArm->angles(angles);
    }
    // The back arm has two versions, of which exactly one is shown. This runs when the rubbing is
    // over too, or the flipped arm would stay; a rig that lacks either version is left untouched.
    if (rig.backLowerArm && rig.flippedBackLowerArm)
    {
        rig.flippedBackLowerArm->active(rubs);
        rig.backLowerArm->active(!rubs);
    }
}
