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
    int cameraSizeLevel() const;
    void cameraSizeLevel(int level); // -1 near, 0 medium, 1 far: where zooming goes on from

    void ApplyGraphicsSettings();     // when the game scene starts
    static void RestoreRenderScale(); // when it ends

    const engine::Ref<WorldViewer> viewer;
};
