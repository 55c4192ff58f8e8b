#pragma once

#include "engine/draw/Camera.h"

// Looks down at the ground by 45 degrees from the south. It can be dragged and brought closer.
class PreviewCamera : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;
    void OnStart() override;
    void OnFrame() override;

    float width() const { return currentWidth; } // of the ground that it shows
    void RefreshCamera(float width);             // kept between narrowest and widest

    void ShowWhole(const engine::Rectangle& land); // comes as close as the screen allows

    // Screen points are in pixels from the lower left corner. All answers lie on the ground.
    engine::Vector3 ScreenToWorld(engine::Vector2 screenPosition) const;
    void MoveCameraWithScreenDelta(engine::Vector2 pointer, engine::Vector2 delta); // the ground follows the pointer
    void ZoomCameraWithScreenDelta(float delta); // closer when positive; 120 for a notch of the wheel

    float narrowest = 10, widest = 100;

private:
    engine::Vector3 CalculateRotatedCameraOffset(float width) const;

    engine::Vector3 lastOffset{0};
    float currentWidth = 30;
    float lastAspect = 0;
};
