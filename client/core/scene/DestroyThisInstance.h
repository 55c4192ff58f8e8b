#pragma once

#include "engine/scene/Runtime.h"

// Lets a template remove its object: <Button clicked=".. DestroyThis"/>, or at the end of an animation.
class DestroyThisInstance : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override
    {
        fields.Operation("DestroyThis", &DestroyThisInstance::DestroyThis);
    }
    void DestroyThis() { engine::Destroy(&object()); }
};
