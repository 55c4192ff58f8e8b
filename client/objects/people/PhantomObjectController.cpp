/*
 * Shows the marked part of a real object a second time. CreatePhantom copies that part, lets the
 * copy listen to the real object's state and coating, and switches the original part off;
 * DestroyPhantom switches it on again, so the two calls belong together.
 */
#include "client/objects/people/PhantomObjectController.h"

#include "client/core/definitions/DataObject.h"
#include "engine/scene/Runtime.h"

PhantomObjectController* PhantomObjectController::CreatePhantom(IObject& real)
{
    auto* view = real.As<InstancedObject>();
    if (!view)
        return nullptr;
    // The marker is searched among the children, and the parts of a view may still be waiting to
    // be copied, so they are brought first.
    view->BringParts();
    auto* marker = real.gameObject()->GetInChildren<PhantomObjectMarker>(engine::Inactive::Include);
    if (!marker)
        return nullptr;
    auto& phantom = engine::NewObject(real.name() + "_phantom").Add<PhantomObjectController>();
    phantom.mainObj = &real;
    phantom.originalChild = &marker->object();
    engine::Copy(marker->object(), &phantom.object()).position({0, 0, 0});
    phantom.Initialize(real.instanceId(), view->worldMap(), nullptr);

    phantom.Listen(real.onStateChanged, [&phantom](IObject&, const std::string& state) { phantom.SetState(state); });
    phantom.Listen(real.colorCoatingChanged,
        [&phantom](IObject&, engine::Color base, engine::Color top) { phantom.InvokeColorCoatingUpdate(base, top); });
    // The event tells only of later changes, so the present coating is applied here once.
    phantom.InvokeColorCoatingUpdate(phantom.colorSequence());
    marker->object().active(false);
    return &phantom;
}

void PhantomObjectController::DestroyPhantom(engine::Ref<PhantomObjectController>& phantom)
{
    if (!phantom)
        return;
    if (phantom->originalChild)
        phantom->originalChild->active(true);
    // The caller's reference is cleared as well, so a second call stops at the check above.
    engine::Destroy(&phantom->object());
    phantom = nullptr;
}

uint32_t PhantomObjectController::colorSequence() const
{
    auto* view = dynamic_cast<InstancedObject*>(mainObj.get());
    return view ? view->colorSequence() : 0;
}

void PhantomObjectController::StartTeleportAnimation(TeleportPhase phase, bool animate)
{
    if (phase != TeleportPhase::Attached)
        TriggerMaterializeChanged(phase == TeleportPhase::FadeIn, animate);
}
