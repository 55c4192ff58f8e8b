#pragma once

#include "engine/scene/Runtime.h"

// The upper edge of a repeated picture of hills: two waves, as they are drawn in content/art/scenery/meadow.svg.
class LoopEdgeCollider : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override { fields(NAMED(width, height, waves)); }

    float HeightAt(float x) const // of the world
    {
        engine::Vector3 place = object().worldPosition();
        float turn = 2 * glm::pi<float>() * (x - place.x) / width;
        return place.y + height + waves.x * std::sin(turn) + waves.y * std::sin(2 * turn);
    }

private:
    float width = 1;  // of one repetition
    float height = 0; // in the middle
    engine::Vector2 waves{0, 0};
};
