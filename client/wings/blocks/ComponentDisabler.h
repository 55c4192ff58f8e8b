#pragma once

#include "engine/scene/Component.h"

// Switches one component of its object off and on, for templates that can only switch whole objects.
class ComponentDisabler : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override
    {
        fields(NAMED(targetComponent));
        fields.Operation("Toggle", &ComponentDisabler::Toggle);
    }
    void Toggle()
    {
        for (auto& part : object().components())
            if (part->type().name == targetComponent)
                part->enabled(!part->enabled());
    }

private:
    std::string targetComponent; // its type
};
