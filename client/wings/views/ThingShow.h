#pragma once

#include "client/wings/views/ObjectSounds.h"

// Lets things happen to a view by buttons of the gallery.
class ThingShow : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override
    {
        fields(NAMED(view));
        fields.Operation("Create", &ThingShow::Create);
        fields.Operation("Use", &ThingShow::Use);
        fields.Operation("Eat", &ThingShow::Eat);
        fields.Operation("Decay", &ThingShow::Decay);
        fields.Operation("Activate", &ThingShow::Activate);
        fields.Operation("State", &ThingShow::State);
    }
    void Create() { view->JustCreated(view->gridPosition()); }
    void Use() { view->JustUsed(); }
    void Eat() { view->JustAte(view->gridPosition()); }
    void Decay() { view->AboutToDecay(); }
    void Activate() { view->activated(!view->activated()); }
    void State(const std::string& state) { view->onStateChanged(*view, state); } // as if it had data with this state

private:
    engine::Ref<DeprecatedObjectController> view;
};
