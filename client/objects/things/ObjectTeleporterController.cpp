/*
 * Fades a passenger, with all the views found in its scene object, out and in together.
 * SetAttachedObject collects the views once, the fades run over that list, and a reset forgets
 * them.
 */
#include "client/objects/things/ObjectTeleporterController.h"

void ObjectTeleporterController::Describe(engine::Fields& fields)
{
    fields.Operation("FadeOut", &ObjectTeleporterController::FadeOut);
}

void ObjectTeleporterController::SetAttachedObject(IObject* attached)
{
    if (!attached || attachedRootObj)
        return;
    attachedRootObj = attached;
    attachedInstances.clear();
    attached->gameObject()->ForEach<InstancedObject>(
        engine::Inactive::Leave, [&](InstancedObject& view) { attachedInstances.push_back(&view); });
    // Goes over a copy, so that the list may change while a view is being told.
    for (auto& view : std::vector(attachedInstances))
        if (view)
            view->StartTeleportAnimation(TeleportPhase::Attached, false);
}

void ObjectTeleporterController::Fade(TeleportPhase phase, bool animate)
{
    if (attachedInstances.empty())
        return;
    fadePhase = phase;
    for (auto& view : std::vector(attachedInstances))
        if (view)
            view->StartTeleportAnimation(phase, animate);
}

void ObjectTeleporterController::OnResetInstance()
{
    InstancedDataObject::OnResetInstance();
    // A passenger still faded out would otherwise stay so. This needs the list, so it comes before
    // the clearing.
    if (fadePhase == TeleportPhase::FadeOut)
        StartToFadeInObjects(true);
    attachedRootObj = nullptr;
    attachedInstances.clear();
    fadePhase = TeleportPhase::Attached;
}
