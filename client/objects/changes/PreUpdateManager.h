#pragma once

#include "engine/scene/OneInScene.h"

// Tells when a frame begins and when its components have had their calls. One in the game scene; client/app lets it
// come before every other component.
class PreUpdateManager : public engine::OneInScene<PreUpdateManager>
{
public:
    engine::Event<> preUpdateEvent;
    engine::Event<> lateUpdateEvent;

    void OnFrame() override { preUpdateEvent(); }
    void OnAfterFrame() override { lateUpdateEvent(); }
};
