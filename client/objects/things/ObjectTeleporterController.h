#pragma once

#include "client/core/definitions/ObjectTeleporter.h"
#include "client/objects/DataObjectView.h"

// The view of what takes a character or a thing to another place. Its animation says when the passenger, with all that
// it carries, fades out and in again.
class ObjectTeleporterController : public InstancedDataObject<Data::ObjectTeleporter>
{
public:
    void Describe(engine::Fields& fields) override;

    void SetAttachedObject(IObject* attached); // the first one stays

    void StartToFadeOutObjects(bool animate) { Fade(TeleportPhase::FadeOut, animate); }
    void StartToFadeInObjects(bool animate) { Fade(TeleportPhase::FadeIn, animate); }

protected:
    void OnResetInstance() override;

private:
    void FadeOut() { StartToFadeOutObjects(true); }
    void Fade(TeleportPhase phase, bool animate);

    engine::Lease<IObject> attachedRootObj;
    std::vector<engine::Lease<InstancedObject>> attachedInstances;
    TeleportPhase fadePhase = TeleportPhase::Attached;
};
