#pragma once

#include "client/map/view/WorldViewer.h"

// Puts the player's graphics settings into force for the game world, and keeps what is changed here.
class RenderSettings
{
public:
    explicit RenderSettings(WorldViewer* viewer) : viewer(viewer) {}

    bool enablePostProcessing() const;
    void enablePostProcessing(bool enable);
    float renderScale() const;
    void renderScale(float scale);
    float cameraFollowSpeed() const;
    void cameraFollowSpeed(float speed);

    void ApplyGraphicsSettings();     // when the game scene starts
    static void RestoreRenderScale(); // when it ends

    const engine::Ref<WorldViewer> viewer;
};
