#pragma once

#include "client/objects/IInitializable.h"
#include "engine/motion/Animator.h"
#include "engine/pool/Pool.h"
#include "engine/scene/AuthoredEvent.h"

struct IObject;
enum class EAnimType;

// Tells the animator beside it in which state the thing is, and whether it walks.
//     <StateBasedAnimController><control state="deer.dead" parameter="isDead"/></StateBasedAnimController>
class StateBasedAnimController : public engine::Component,
                                 public virtual IInitializable,
                                 public virtual engine::IResetable
{
public:
    struct StateControl
    {
        std::string stateName; // the full name
        std::string paramName;
        bool isTrigger = false;
        void Describe(engine::Fields& fields);
    };
    std::vector<StateControl> controls;
    engine::AuthoredEvent<> onStartMoving, onStopMoving;

    void Describe(engine::Fields& fields) override;
    bool initialized() const override { return isInitialized; }
    void Initialize(InstancedObject& root) override;
    void ResetInstance() override;

private:
    void OnAnimStateSet(IObject&, EAnimType type);
    void OnStateChanged(IObject& view, const std::string&);

    engine::Ref<engine::Animator> animator;
    const StateControl* last = nullptr; // the one applied last
    bool isMoving = false;
    bool isInitialized = false;
};
