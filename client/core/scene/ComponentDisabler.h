#pragma once

#include "engine/scene/Component.h"

// Switches another component off and on, the other way round than "enabled", as toggles in templates need it.
class ComponentDisabler : public engine::Component
{
public:
    engine::Ref<engine::Component> targetComponent;

    void Describe(engine::Fields& fields) override { fields("targetComponent", targetComponent); }
    bool disabled() const { return targetComponent && !targetComponent->enabled(); }
    void disabled(bool value)
    {
        if (targetComponent)
            targetComponent->enabled(!value);
    }
};
