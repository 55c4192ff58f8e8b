/*
 * Puts its object on the edge of the ground in each frame, at the height found for the object's
 * own x.
 */
#pragma once

#include "client/frontend/scenery/LoopEdgeCollider.h"

// Walks on ground that passes by below.
class StepOnColliderGround : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override { fields(NAMED(ground)); }
    void OnFrame() override
    {
        engine::Vector3 place = object().worldPosition();
        object().worldPosition({place.x, ground->HeightAt(place.x), place.z});
    }

private:
    // Has to be set before the first frame, which uses it.
    engine::Ref<LoopEdgeCollider> ground;
};
