#pragma once

#include "engine/scene/Runtime.h"

// Lets a repeated picture pass by for ever: moves its object by one repetition and begins anew.
class LoopSpriteTexture : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override { fields(NAMED(speed, width)); }
    void OnCreate() override { start = object().position(); }
    void OnFrame() override
    {
        offset += speed * clock().delta();
        offset -= std::floor(offset);
        object().position(start + engine::Vector3(offset * width, 0, 0));
    }

private:
    float speed = 1; // repetitions a second, to the right
    float width = 1; // of one repetition
    float offset = 0;
    engine::Vector3 start{0};
};
