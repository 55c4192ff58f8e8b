/*
 * Puts a view into a slot and gives back the one it displaces, detached and collidable again.
 * Setting the same view again changes nothing and returns null.
 */
#include "client/wings/views/ContainerSlotController.h"

DeprecatedObjectController* ContainerSlotController::SetContained(DeprecatedObjectController* value)
{
    using engine::Placement;
    DeprecatedObjectController* before = content.get();
    if (value == before)
        return nullptr;
    if (before)
    {
        before->object().SetParent(nullptr, Placement::KeepWorld);
        before->ReconcileFlipState();
        before->SetCollidable(true);
    }
    content = value;
    if (!value)
        return before;
    value->object().SetParent(place.get(), Placement::KeepWorld);
    value->ReconcileFlipState();
    value->SetVisualFlipped(false);
    value->SetCollidable(false);
    value->ChangeSubObjectVisualisationMode(VisualisationMode::CONTAINER);
    // The turn belongs to the holder, so the view itself can keep a neutral rotation.
    place->angles({0, 0, slotVert ? -90.f : 0.f});
    value->object().position({0, 0, 0});
    value->object().rotation({1, 0, 0, 0});
    return before;
}
