#pragma once

#include "client/interaction/BaseInputEventHandler.h"

// Brings the world closer and farther away by wheel, keys and two fingers.
class ZoomInput : public BaseInputEventHandler
{
public:
    void OnCreate() override;

private:
    bool isPinching() const { return pinchTouch[0] && pinchTouch[1]; }
    void adjust_zoom(const Context& context);
    void zoom_in(const Context& context);
    void zoom_out(const Context& context);
    void raw_touch_0(const Context& context);
    void raw_touch_1(const Context& context);
    void Pinch(size_t finger, const engine::Touch& touch);
    static void Zoom(float delta); // closer when positive; 120 for a notch of the wheel
    static float GetCurrDualTouchDist();

    std::array<bool, 2> pinchTouch{}; // whether the finger takes part
    float pinchDist = 0;
};
