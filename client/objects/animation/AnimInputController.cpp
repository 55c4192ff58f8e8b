#include "client/objects/animation/AnimInputController.h"

#include "client/objects/animation/RandomBetween.h"
#include "client/objects/people/ObjectRigController.h"
#include "engine/scene/EnumNames.h"

using engine::SceneObject;

void AnimInputController::Describe(engine::Fields& fields)
{
    fields("runFrom", m_runSpeedThreshold);
    fields("walkSpeed", m_walkAnimSpeedScaler);
    fields("runSpeed", m_runAnimSpeedScaler);
    fields("ridingSpeed", m_ridingAnimSpeedScaler);
    fields("randomStart", randomStartOffsetMax);
    fields.Operation("SetState", &AnimInputController::SetStateFromString);
}

void AnimInputController::OnCreate()
{
    m_rigController = Get<ObjectRigController>();
    Apply();
}

// Bodies hear what they should do before they are first shown.
engine::Animator* AnimInputController::animator()
{
    if (!m_animator)
        m_animator = Get<engine::Animator>();
    return m_animator.get();
}

void AnimInputController::SetBool(std::string_view name, bool value)
{
    if (animator())
        m_animator->SetBool(name, value);
}

void AnimInputController::SetFloat(std::string_view name, float value)
{
    if (animator())
        m_animator->SetFloat(name, value);
}

void AnimInputController::Trigger(std::string_view name)
{
    if (animator())
        m_animator->SetTrigger(name);
}

// --- What it does

void AnimInputController::State(AnimationType value)
{
    m_state = value;
    Apply();
}

void AnimInputController::SetStateFromString(const std::string& name)
{
    if (auto value = engine::EnumNames<AnimationType>::Find(name))
        State(*value);
}

void AnimInputController::Speed(float value)
{
    m_speed = value;
    Apply();
}

void AnimInputController::AnimationSpeed(float value)
{
    m_animationSpeed = value;
    Apply();
}

void AnimInputController::Apply()
{
    if (!animator())
        return;
    if (std::exchange(m_currentAnimationSpeed, m_animationSpeed) != m_animationSpeed)
        SetFloat("AnimationSpeedMultiplier",
            m_animationSpeed * (m_state == AnimationType::Idle ? RandomBetween(0.95f, 1.05f) : 1));
    if (std::exchange(m_currentSpeed, m_speed) != m_speed)
    {
        SetFloat("SpeedMultiplier", m_speed);
        SetFloat("WalkSpeedMultiplier", m_walkAnimSpeedScaler * m_speed);
        SetFloat("RunSpeedMultiplier", m_runAnimSpeedScaler * m_speed);
        SetFloat("RidingSpeedMultiplier", m_ridingAnimSpeedScaler * m_speed);
        SetBool("isRunning", m_speed > m_runSpeedThreshold);
    }
    if (std::exchange(m_currentState, m_state) != m_state)
        EnterState();
}

void AnimInputController::EnterState()
{
    if (m_state == AnimationType::Uninitialized)
        return;
    bool idle = m_state == AnimationType::Idle;
    if (idle)
        SetFloat("StartOffset", RandomBetween(0, 1) * randomStartOffsetMax);
    SetFloat("AnimationSpeedMultiplier", m_animationSpeed * (idle ? RandomBetween(0.95f, 1.05f) : 1));
    SetBool("isMoving", m_state == AnimationType::Moving);
    SetBool("isRiding", m_state == AnimationType::Riding);
    SetBool("isDriving", m_state == AnimationType::Driving);
    SetBool("isShivering", idle && m_shivering);
    SetBool("isPanting", idle && m_panting);
    if (idle || m_state == AnimationType::Moving)
        HideBackLegs(false);
}

void AnimInputController::TriggerIdle2()
{
    if (m_currentState == AnimationType::Idle)
        Trigger("Idle2");
}

void AnimInputController::ResetTimeToCurrentStateBeginning()
{
    if (animator() && m_animator->activeAndEnabled())
        m_animator->Restart();
}

void AnimInputController::ResetInstance()
{
    m_speed = 0;
    m_state = AnimationType::Idle;
    m_currentState = AnimationType::Uninitialized;
    Apply();
}

// --- Cold and heat

void AnimInputController::IsShivering(bool value)
{
    if (!std::exchange(m_shivering, value) && value)
        m_rubPeriod = RandomBetween(0.25f, 0.35f);
    if (m_state == AnimationType::Idle)
        SetBool("isShivering", value);
}

void AnimInputController::IsPanting(bool value)
{
    m_panting = value;
    if (m_state == AnimationType::Idle)
        SetBool("isPanting", value);
}

void AnimInputController::OnAfterFrame()
{
    if (m_rigController)
        RubArms();
}

// Who shivers with free hands rubs an arm.
void AnimInputController::RubArms()
{
    const ObjectRigController& rig = *m_rigController;
    auto isFree = [](const engine::Ref<SceneObject>& bone) { return !bone || bone->children().empty(); };
    bool rubs = m_state == AnimationType::Idle && m_shivering && isFree(rig.frontHand) && isFree(rig.backHand);
    if (rubs && rig.frontLowerArm)
    {
        float part = float(std::fmod(clock().time(), m_rubPeriod)) / m_rubPeriod;
        engine::Vector3 angles = rig.frontLowerArm->angles();
        angles.z = 100 - 20 * std::abs(1 - 2 * part);
        rig.frontLowerArm->angles(angles);
    }
    if (rig.backLowerArm && rig.flippedBackLowerArm)
    {
        rig.flippedBackLowerArm->active(rubs);
        rig.backLowerArm->active(!rubs);
    }
}
