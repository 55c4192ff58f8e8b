/*
 * Switches the parts of a cart whenever its visualisation mode changes, and runs after each frame
 * only while the cart is in the hand. It has to sit below an InstancedObject, whose mode it
 * follows.
 */
#include "client/objects/things/CartContainerVisController.h"

using engine::SceneObject;

void CartContainerVisController::Describe(engine::Fields& fields)
{
    fields("level", stableParts);
    fields("held", visibleOnHeld);
    fields("onGround", visibleOnGround);
    fields.Optional("animator", cartAnimator);
}

void CartContainerVisController::OnCreate()
{
    cart = object().GetInParents<InstancedObject>();
    Listen(cart->onVisModeChanged, [this](InstancedObject&, VisualisationMode) { Show(); });
    Show();
}

void CartContainerVisController::Show()
{
    bool isHeld = cart->visualisationMode() == VisualisationMode::HAND;
    for (auto& part : visibleOnHeld)
        part->active(isHeld);
    for (auto& part : visibleOnGround)
        part->active(!isHeld);
    // Undoes what the last frame in the hand left behind: level parts turn back and the shaking
    // stops.
    for (auto& part : stableParts)
        part->rotation({1, 0, 0, 0});
    if (cartAnimator)
        cartAnimator->SetBool("isMoving", false);
    enabled(isHeld);
}

void CartContainerVisController::OnAfterFrame()
{
    // A cart tipped by 30 degrees gives these parts 30 degrees the other way.
    for (auto& part : stableParts)
        part->rotation(glm::inverse(object().rotation()));
    auto* holder = cart->parent() ? cart->parent()->As<InstancedObject>() : nullptr;
    // Without a holder the cart counts as resting.
    EAnimType doing = holder ? holder->currentAnimation() : EAnimType::ground;
    if (cartAnimator)
        cartAnimator->SetBool("isMoving", doing == EAnimType::moving || doing == EAnimType::running);
}
