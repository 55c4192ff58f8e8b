#pragma once

#include "client/contracts/ITrackTarget.h"
#include "client/map/view/WorldViewer.h"
#include "engine/draw/Screen.h"

// A floor without a server: template "customanim/Room". The camera looks at a place on it, from farther away on an
// upright screen.
class OfflineRoom : public engine::Component, public virtual ITrackTarget
{
public:
    void Describe(engine::Fields& fields) override
    {
        fields("map", ownMap);
        fields(NAMED(viewer, middle, uprightMiddle));
    }
    void OnStart() override;
    engine::Vector3 trackPosition() const override { return engine::Screen::upright() ? uprightMiddle : middle; }
    engine::Vector3 feetPosition() const override { return trackPosition(); }

    WorldMap& map() const { return *ownMap; }

private:
    engine::Ref<WorldMap> ownMap;
    engine::Ref<WorldViewer> viewer;
    engine::Vector3 middle{0}, uprightMiddle{0}; // of what is seen
};
