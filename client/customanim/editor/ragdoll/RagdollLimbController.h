#pragma once

#include "client/customanim/editor/ragdoll/RagdollPart.h"

// An arm or a leg. Its hand or foot is dragged, and elbow or knee give way as little as they can.
class RagdollLimbController : public RagdollPart
{
public:
    void Describe(engine::Fields& fields) override;

    float upperAngleDegree() const { return upperConstraints->eulerZ(); }
    float lowerAngleDegree() const { return lowerConstraints->eulerZ(); }
    void Straighten();
    std::vector<JointConstraints*> joints() const override { return {upperConstraints.get(), lowerConstraints.get()}; }

    engine::Ref<JointConstraints> upperConstraints, lowerConstraints;

    struct Params
    {
        double l1, l2; // lengths of the upper and lower part
        double px, py; // where the elbow should be, from the shoulder
        double qx, qy; // and the hand
    };
    // How far both are from there, squared and added. Angles of 0 hang straight down; both are seen from the shoulder.
    static double EvaluateDist2(double upperDegree, double lowerDegree, const Params& params);

protected:
    void PoseTo(engine::Vector2 pixels) override;

private:
    bool Approach(engine::Vector2 hand);
};
