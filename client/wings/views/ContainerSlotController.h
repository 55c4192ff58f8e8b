#pragma once

#include "client/puppet/DeprecatedObjectController.h"
#include "engine/scene/Runtime.h"

// One place in a container, for one view. It hands out whatever lay there before.
class ContainerSlotController : public engine::Component, public virtual engine::IResetable
{
public:
    void Describe(engine::Fields& fields) override { fields("upright", slotVert); }
    void OnCreate() override { place = &engine::NewObject("Slot Rotation", &object()); }

    DeprecatedObjectController* contained() const { return content.get(); }
    DeprecatedObjectController* SetContained(DeprecatedObjectController* value);

    void ResetInstance() override { place->rotation({1, 0, 0, 0}); }

private:
    bool slotVert = false; // what lies there is turned upright
    engine::Ref<DeprecatedObjectController> content;
    engine::Ref<engine::SceneObject> place;
};
