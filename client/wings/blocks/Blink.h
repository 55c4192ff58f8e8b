#pragma once

#include "engine/ui/Image.h"

// Lets the picture beside it come and go, every two seconds.
class Blink : public engine::Component
{
public:
    void OnFrame() override
    {
        engine::Image& image = *Get<engine::Image>();
        engine::Color color = image.color();
        color.a = 1 - std::abs(float(std::fmod(clock().time(), 2)) - 1);
        image.color(color);
    }
};
