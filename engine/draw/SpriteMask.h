#pragma once

#include "engine/draw/DrawPass.h"
#include "engine/draw/Sprite.h"

namespace engine
{

// Cuts the renderers around it that have a mask interaction to the shape of a sprite, or that shape out of them.
// It reaches what lies in its own sorting group, nested groups included.
class SpriteMask final : public Component
{
public:
    void Describe(Fields& fields) override;
    void OnEnable() override;
    void OnDisable() override;

    Sprite sprite;

    SpriteQuad Quad() const; // its shape in the world
};

} // namespace engine
