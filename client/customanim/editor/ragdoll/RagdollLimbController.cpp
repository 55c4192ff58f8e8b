#include "client/customanim/editor/ragdoll/RagdollLimbController.h"

#include "client/customanim/editor/ragdoll/DownhillSimplex.h"
#include "engine/base/Log.h"

using engine::Vector2;

void RagdollLimbController::Describe(engine::Fields& fields)
{
    RagdollPart::Describe(fields);
    fields("upper", upperConstraints);
    fields("lower", lowerConstraints);
}

void RagdollLimbController::Straighten()
{
    upperConstraints->eulerZ(0);
    lowerConstraints->eulerZ(0);
}

static glm::dvec2 Hanging(double length, double degree)
{
    double angle = glm::radians(degree);
    return {length * std::sin(angle), -length * std::cos(angle)};
}

double RagdollLimbController::EvaluateDist2(double upperDegree, double lowerDegree, const Params& params)
{
    glm::dvec2 elbow = Hanging(params.l1, upperDegree), hand = elbow + Hanging(params.l2, lowerDegree);
    glm::dvec2 elbowMiss = elbow - glm::dvec2(params.px, params.py), handMiss = hand - glm::dvec2(params.qx, params.qy);
    return glm::dot(elbowMiss, elbowMiss) + glm::dot(handMiss, handMiss);
}

// One approach leaves the hand a little behind, because the elbow holds it back. From where the elbow is then, the next
// one comes nearer: repeated within the frame, the hand is where the finger is.
void RagdollLimbController::PoseTo(Vector2 pixels)
{
    engine::SceneObject& shoulder = upperConstraints->object();
    Vector2 hand = engine::Canvas::ScreenToLocal(*shoulder.Get<engine::Element>()->outer(), pixels);
    constexpr int mostApproaches = 40;
    for (int i = 0; i < mostApproaches && Approach(hand - Vector2(shoulder.position())); i++)
        ;
}

// Answers whether it has moved.
bool RagdollLimbController::Approach(Vector2 hand)
{
    double upperLength = glm::length(lowerConstraints->object().position());
    double lowerLength = glm::length(tip->object().position());
    double size = upperLength + lowerLength; // all lengths as shares of it
    double upper = JointConstraints::WrapAngle(upperAngleDegree());
    double lower = upper + JointConstraints::WrapAngle(lowerAngleDegree());
    glm::dvec2 elbow = Hanging(upperLength / size, upper), wanted = glm::dvec2(hand) / size;
    Params params{upperLength / size, lowerLength / size, elbow.x, elbow.y, wanted.x, wanted.y};

    // Elbows bend one way only. What the joints refuse costs much, so the way is found that they can go.
    constexpr double firstStep = 2, smallestTurn = 0.02, refused = 20; // degrees
    auto cost = [&](glm::dvec2 angles)
    {
        glm::dvec2 beyond(upperConstraints->BeyondRange(angles.x), lowerConstraints->BeyondRange(angles.y - angles.x));
        return EvaluateDist2(angles.x, angles.y, params) + glm::dot(beyond, beyond) / (refused * refused);
    };
    auto found = FindLeast(cost, {upper, lower}, firstStep);
    if (!found)
    {
        engine::Log::Warning("A limb of the puppet finds no way to {:.2f}, {:.2f}", wanted.x, wanted.y);
        return false;
    }
    float before = upperAngleDegree(), beforeBelow = lowerAngleDegree();
    upperConstraints->SetContinousEulerZ(float(found->x));
    lowerConstraints->SetContinousEulerZ(float(found->y - found->x));
    return std::abs(upperAngleDegree() - before) + std::abs(lowerAngleDegree() - beforeBelow) > smallestTurn;
}
