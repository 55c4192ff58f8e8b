#include "client/customanim/JointConstraints.h"

using namespace engine;

float JointConstraints::WrapAngle(float degree) { return degree - 360 * std::floor((degree + 180) / 360); }

void JointConstraints::ClampAngleAndSet(float degree)
{
    Vector3 angles = object().angles();
    angles.z = std::clamp(degree, lowest(), std::max(lowest(), highest()));
    object().angles(angles);
}

void JointConstraints::SetContinousEulerZ(float degree)
{
    float wanted = WrapAngle(degree), now = WrapAngle(eulerZ());
    if (std::abs(wanted - now) >= 180)
        wanted += now < 0 ? (wanted > 0 ? -360.f : 0.f) : (wanted < 0 ? 360.f : 0.f);
    ClampAngleAndSet(wanted);
}

// An angle is known only up to whole turns: one that lies in the range stays as it is.
void JointConstraints::Constrain()
{
    constexpr float rounding = 0.001f; // of an angle read back from the object
    float angle = WrapAngle(eulerZ());
    for (float turn : {0.f, -360.f, 360.f})
        if (angle + turn >= lowest() - rounding && angle + turn <= highest() + rounding)
            return;
    ClampAngleAndSet(angle);
}
