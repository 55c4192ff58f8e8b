#pragma once

#include "client/core/Pool.h"
#include "engine/motion/Animator.h"

class ObjectRigController;

// Tells the animator beside it what its figure does: stands, moves at some speed, rides or drives, and what its arms
// are busy with. Machines need not have all of the parameters.
class AnimInputController : public engine::Component, public virtual IResetable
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

    AnimationType State() const { return m_state; }
    void State(AnimationType value);
    void SetStateFromString(const std::string& name); // "Idle"
    float Speed() const { return m_speed; }
    void Speed(float value); // tiles per second
    float AnimationSpeed() const { return m_animationSpeed; }
    void AnimationSpeed(float value);

    void IsCarrying(bool value) { SetBool("isCarrying", value); }
    void IsMainCarrying(bool value) { SetBool("isMainCarry", value); }
    void IsOffCarrying(bool value) { SetBool("isOffCarry", value); }
    void IsBabyCarrying(bool value) { SetBool("isHoldBaby", value); }
    void IsHeld(bool value) { SetBool("IsHeld", value); }
    void HideBackLegs(bool value) { SetBool("isBackLegsHidden", value); }
    void IsShivering(bool value);
    void IsPanting(bool value);

    void TriggerEatAction() { Trigger("Eat"); }
    void TriggerUsingToolAction() { Trigger("Use"); }
    void TriggerIdle2();
    void ResetTimeToCurrentStateBeginning();

    void ResetInstance() override;
    void PostReset() override {}

private:
    engine::Animator* animator(); // none: nothing moves
    void SetBool(std::string_view name, bool value);
    void SetFloat(std::string_view name, float value);
    void Trigger(std::string_view name);
    void Apply();
    void EnterState();
    void RubArms();

    engine::Ref<engine::Animator> m_animator;
    engine::Ref<ObjectRigController> m_rigController;

    AnimationType m_state = AnimationType::Idle, m_currentState = AnimationType::Uninitialized;
    float m_speed = 0, m_currentSpeed = -1;
    float m_animationSpeed = 1, m_currentAnimationSpeed = 1;
    bool m_shivering = false, m_panting = false;
    float m_rubPeriod = 0.3f; // seconds

    float m_runSpeedThreshold = 5;
    float m_walkAnimSpeedScaler = 1, m_runAnimSpeedScaler = 1, m_ridingAnimSpeedScaler = 1;
    float randomStartOffsetMax = 1; // so that a herd doesn't breathe as one
};
