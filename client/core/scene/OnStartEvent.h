#pragma once

#include "engine/scene/AuthoredEvent.h"

// Lets a template call something when its object comes into play or leaves it.
class OnStartEvent : public engine::Component
{
public:
    engine::AuthoredEvent<> onStart, onEnable, onDisable;

    void Describe(engine::Fields& fields) override { fields(NAMED(onStart, onEnable, onDisable)); }
    void OnStart() override { onStart(); }
    void OnEnable() override { onEnable(); }
    void OnDisable() override { onDisable(); }
};
