#pragma once

#include "client/frontend/scenery/LoopEdgeCollider.h"
#include "engine/motion/Animator.h"

// Walks on ground that passes by below.
class StepOnColliderGround : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override { fields("ground", ground); }
    void OnStart() override
    {
        if (auto* animator = Get<engine::Animator>())
            animator->SetBool("isMoving", true);
    }
    void OnFrame() override
    {
        engine::Vector3 place = object().worldPosition();
        object().worldPosition({place.x, ground->HeightAt(place.x), place.z});
    }

private:
    engine::Ref<LoopEdgeCollider> ground;
};
