#pragma once

#include "engine/scene/Component.h"

class InstancedObject;

// Says in an object's template how the arm moves that carries it.
class ArmAnimationController : public engine::Component
{
public:
    enum class ArmHoldMode
    {
        SWINGING,
        STILL
    };
    ArmHoldMode singleObject = ArmHoldMode::SWINGING;
    ArmHoldMode multiObject = ArmHoldMode::STILL; // a stack, or a container with something in it

    void Describe(engine::Fields& fields) override
    {
        fields("single", singleObject);
        fields("multi", multiObject);
    }

    // Whether the object is carried level. Without a word in the template, only several things are.
    static bool IsLevel(const engine::SceneObject& object, bool several)
    {
        auto* written = object.GetInChildren<ArmAnimationController>(engine::Inactive::Include);
        if (!written)
            return several;
        return (several ? written->multiObject : written->singleObject) == ArmHoldMode::STILL;
    }
};
