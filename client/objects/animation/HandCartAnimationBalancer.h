#pragma once

#include "client/objects/InstancedObject.h"

// Tips a cart in the hands of a person, so that its wheel stands on the ground while the handle stays where it is held,
// and turns the wheels with the way. It sits on the part that is tipped.
class HandCartAnimationBalancer : public engine::Component
{
public:
    engine::Ref<engine::SceneObject> handlePosition, axisPosition, wheelPosition; // the grip, the axle, and the rim
    std::vector<engine::Ref<engine::SceneObject>> rollingWheels;

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;
    void OnAfterFrame() override; // while it is held

private:
    void OnCarrierChanged(InstancedObject&, const ParentChangesParams& change);
    void Tip();
    void Roll();
    float radius() const { return glm::distance(axisPosition->position(), wheelPosition->position()); }
    engine::Vector2 WheelOnGround() const;

    InstancedObject* cart = nullptr; // the view around it
    engine::Vector3 heldPosition{0}; // of the part, level
    engine::Vector2 lastWheel{0, 0}; // on the ground
};
