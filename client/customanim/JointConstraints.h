#pragma once

#include "engine/scene/Component.h"

// Keeps the joint that it sits on within its range: the turn towards the viewer, in degrees.
class JointConstraints : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override { fields(NAMED(minRotationDegrees, maxRotationDegrees)); }
    void OnAfterFrame() override { Constrain(); } // whoever has turned it

    float minRotationDegrees = -180, maxRotationDegrees = 180;

    float angleRangeShift() const { return shift; }
    void angleRangeShift(float degrees) { shift = WrapAngle(degrees); } // moves both limits

    float eulerZ() const { return object().angles().z; } // 0 to 360
    void eulerZ(float degree) { SetConstrainedEulerZ(degree); }
    void SetConstrainedEulerZ(float degree) { ClampAngleAndSet(WrapAngle(degree)); }
    void ClampAngleAndSet(float degree);
    // From where the joint is now, across the seam at 180 too if its range goes on there.
    void SetContinousEulerZ(float degree);

    double BeyondRange(double degree) const { return std::max({lowest() - degree, degree - highest(), 0.0}); }

    static float WrapAngle(float degree); // into -180 to 180

private:
    void Constrain();
    float lowest() const { return minRotationDegrees + shift; }
    float highest() const { return maxRotationDegrees + shift; }

    float shift = 0;
};
