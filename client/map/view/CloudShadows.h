#pragma once

#include "engine/scene/Component.h"

// Lets the shadows of clouds, which are its children, drift over the part of the world that is seen. One that has left
// it on one side comes back on the other.
class CloudShadows : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override { fields(NAMED(wind, area)); }
    void OnFrame() override;

private:
    engine::Vector2 wind{0.6f, 0.15f}; // tiles a second
    engine::Vector2 area{50, 36};      // in tiles; wider than what is ever seen, and a cloud
};
