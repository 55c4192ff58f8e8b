#pragma once

#include "engine/scene/Component.h"

// Tells when a frame begins and when its components have had their calls. One in the game scene; client/app lets it
// come before every other component.
class PreUpdateManager : public engine::Component
{
public:
    static PreUpdateManager* singleton(); // none outside of a game

    engine::Event<> preUpdateEvent;
    engine::Event<> lateUpdateEvent;

    void OnCreate() override;
    void OnFrame() override { preUpdateEvent(); }
    void OnAfterFrame() override { lateUpdateEvent(); }
};
