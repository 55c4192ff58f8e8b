#include "client/customanim/editor/ragdoll/RagdollHingeController.h"

using engine::Vector2;

void RagdollHingeController::Describe(engine::Fields& fields)
{
    RagdollPart::Describe(fields);
    fields("joint", hingeConstraints);
}

static float DirectionOf(Vector2 way) { return glm::degrees(std::atan2(way.y, way.x)); }

// All of it as the part around the joint sees it, so a mirrored puppet needs nothing of its own.
void RagdollHingeController::PoseTo(Vector2 pixels)
{
    engine::SceneObject& joint = hingeConstraints->object();
    Vector2 wanted = engine::Canvas::ScreenToLocal(*joint.Get<engine::Element>()->outer(), pixels);
    float atRest = DirectionOf(Vector2(tip->object().position()));
    hingeConstraints->SetContinousEulerZ(DirectionOf(wanted - Vector2(joint.position())) - atRest);
}
