#pragma once

#include "client/objects/InstancedObject.h"
#include "engine/motion/Animator.h"

// Lets a cart look right on the ground and in the hands of who pulls it: some parts are only shown there or here, some
// stay level while it tips, and an animation shakes it on the way.
class CartContainerVisController : public engine::Component
{
public:
    std::vector<engine::Ref<engine::SceneObject>> stableParts, visibleOnHeld, visibleOnGround;
    engine::Ref<engine::Animator> cartAnimator; // with the parameter "isMoving"

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;
    void OnAfterFrame() override; // while it is held

private:
    void Show();

    InstancedObject* cart = nullptr; // the view around it
};
