#pragma once

#include "engine/motion/Animator.h"
#include "engine/pool/Pool.h"

class ObjectRigController;

// Tells the animator beside it what its figure does: stands, moves at some speed, rides or drives, and what its arms
// are busy with. Machines need not have all of the parameters.
class AnimInputController : public engine::Component, public virtual engine::IResetable
{
public:
    enum class AnimationType
    {
        Uninitialized,
        Idle,
        Moving,
        Riding,
        Driving
    };

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;
    void OnAfterFrame() override;

    AnimationType State() const { return state; }
    void State(AnimationType value);
    void SetStateFromString(const std::string& name); // "Idle"
    float Speed() const { return ownSpeed; }
    void Speed(float value); // tiles per second
    float AnimationSpeed() const { return animationSpeed; }
    void AnimationSpeed(float value);

    void IsCarrying(bool value) { SetBool("isCarrying", value); }
    void IsMainCarrying(bool value) { SetBool("isMainCarry", value); }
    void IsOffCarrying(bool value) { SetBool("isOffCarry", value); }
    void IsBabyCarrying(bool value) { SetBool("isHoldBaby", value); }
    void IsHeld(bool value) { SetBool("IsHeld", value); }
    void HideBackLegs(bool value) { SetBool("isBackLegsHidden", value); }
    void IsShivering(bool value);
    void IsPanting(bool value);

    void TriggerEatAction(bool fromBackHand)
    {
        SetBool("isBackHandEating", fromBackHand);
        Trigger("Eat");
    }
    void TriggerUsingToolAction(bool hasTool)
    {
        SetBool("isBareHanded", !hasTool);
        Trigger("Use");
    }
    void TriggerIdle2();
    void ResetTimeToCurrentStateBeginning();

    void ResetInstance() override;

private:
    engine::Animator* animator(); // none: nothing moves
    void SetBool(std::string_view name, bool value);
    void SetFloat(std::string_view name, float value);
    void Trigger(std::string_view name);
    void Apply();
    void EnterState();
    void RubArms();

    engine::Ref<engine::Animator> ownAnimator;
    engine::Ref<ObjectRigController> rigController;

    AnimationType state = AnimationType::Idle, currentState = AnimationType::Uninitialized;
    float ownSpeed = 0, currentSpeed = -1;
    float animationSpeed = 1, currentAnimationSpeed = 1;
    bool shivering = false, panting = false;
    float rubPeriod = 0.3f; // seconds

    float runSpeedThreshold = 5;
    float walkAnimSpeedScaler = 1, runAnimSpeedScaler = 1, ridingAnimSpeedScaler = 1;
    float randomStartOffsetMax = 1; // so that a herd doesn't breathe as one
};
