#pragma once

#include "client/contracts/ITrackTarget.h"
#include "client/map/view/WorldViewer.h"
#include "engine/ui/Element.h"

// A floor without a server, on template "customanim/Room". The camera shows the part of it where somebody performs,
// above the panel at the lower side of the screen.
class OfflineRoom : public engine::Component, public virtual ITrackTarget
{
public:
    void Describe(engine::Fields& fields) override
    {
        fields("map", ownMap);
        fields(NAMED(viewer, performer, panel));
    }
    void OnStart() override;
    engine::Vector3 trackPosition() const override;
    engine::Vector3 feetPosition() const override { return trackPosition(); }

    WorldMap& map() const { return *ownMap; }

private:
    engine::Ref<WorldMap> ownMap;
    engine::Ref<WorldViewer> viewer;
    engine::Ref<engine::SceneObject> performer;
    engine::Ref<engine::Element> panel;
};
