#pragma once

#include "engine/scene/Component.h"

// Moves its object for the demo scene: up and down by tweens, or from place to place by a routine.
class Demo : public engine::Component
{
public:
    enum class Motion { Swing, Wander };

    void Describe(engine::Fields& fields) override;
    void OnStart() override;

private:
    void Swing(float from, float to);
    engine::Routine Wander();
    void Glide(engine::Vector3 to);

    Motion motion = Motion::Swing;
    float distance = 2, seconds = 1;
};
