#pragma once

#include "engine/ui/Image.h"

// Heat from 0 to 1 as one of several pictures, the coldest first.
class TemperatureMeterController : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override
    {
        fields(NAMED(picture));
        fields("image", images);
    }
    void Display(float heat)
    {
        if (!images.empty())
            picture->sprite(images[size_t(std::clamp(int(heat * float(images.size())), 0, int(images.size()) - 1))]);
    }

private:
    engine::Ref<engine::Image> picture;
    std::vector<engine::Sprite> images;
};
