#pragma once

#include "client/customanim/editor/ragdoll/RagdollPart.h"

// The head or the body, which turn about one joint. They point to their handle as they do at rest.
class RagdollHingeController : public RagdollPart
{
public:
    void Describe(engine::Fields& fields) override;

    float hingeAngleDegree() const { return hingeConstraints->eulerZ(); }
    void hingeAngleDegree(float value) { hingeConstraints->eulerZ(value); }
    std::vector<JointConstraints*> joints() const override { return {hingeConstraints.get()}; }

    engine::Ref<JointConstraints> hingeConstraints;

protected:
    void PoseTo(engine::Vector2 pixels) override;
};
