#pragma once

#include "client/objects/InstancedObject.h"
#include "engine/motion/Animator.h"

// Tells the animators from here on down whether the view above is active, as their "active".
class SubObjectAnimController : public engine::Component
{
public:
    void OnCreate() override
    {
        if (auto* view = object().GetInParents<InstancedObject>())
            Listen(view->activeChanged, &SubObjectAnimController::OnActiveChanged);
    }

private:
    void OnActiveChanged(IObject&, bool active)
    {
        object().ForEach<engine::Animator>(
            engine::Inactive::Include, [active](auto& animator) { animator.SetBool("active", active); });
    }
};
