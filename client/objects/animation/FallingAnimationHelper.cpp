/*
 * Follows the item of a holder and moves it to the ground once the holder has lost its parent.
 * OnAfterFrame records the item's place until OnCarrierChanged sets startTime; from then on the
 * last recorded place is where the fall begins.
 */
#include "client/objects/animation/FallingAnimationHelper.h"

using engine::Vector3;

void FallingAnimationHelper::OnCreate()
{
    holder = object().GetInParents<GenericHolderController>();
    Listen(holder->onParentChanged, &FallingAnimationHelper::OnCarrierChanged);
}

void FallingAnimationHelper::OnCarrierChanged(InstancedObject&, const ParentChangesParams& change)
{
    if (!thing)
        return;
    // A start time that is already set stays, so putting the holder down again doesn't begin
    // another fall.
    if (!change.newParent && !startTime)
        startTime = clock().time();
    if (change.newParent && startTime) // taken up again with what had fallen
    {
        thing->visualisationMode(VisualisationMode::CONTAINER);
        thing->object().position(carriedPosition);
    }
}

void FallingAnimationHelper::OnAfterFrame()
{
    IObject* held = holder->HeldItem();
    if (thing != (held ? held->As<InstancedObject>() : nullptr)) // another one, or somebody has taken it
    {
        ResetInstance();
        thing = held ? held->As<InstancedObject>() : nullptr;
    }
    if (!thing)
        return;
    if (!startTime)
    {
        startPosition = thing->position();
        carriedPosition = thing->object().position();
        return;
    }
    if (holder->parent())
        return;
    thing->visualisationMode(VisualisationMode::GROUND);
    float share = std::clamp(float(clock().time() - *startTime) / fallingSeconds, 0.f, 1.f);
    // The cubed share makes the height lag behind: after half the time the thing is halfway along
    // the ground but has sunk by only an eighth.
    thing->object().worldPosition(
        glm::mix(startPosition, holder->position(), Vector3(share, share * share * share, share)));
}

void FallingAnimationHelper::ResetInstance()
{
    thing = nullptr;
    startTime.reset();
}
