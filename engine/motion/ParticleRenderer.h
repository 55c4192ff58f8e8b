#pragma once

#include "engine/draw/DrawPass.h"
#include "engine/motion/ParticleEmitter.h"

namespace engine
{

// Shows the particles of the emitter on its object in the world, upright like sprites.
class ParticleRenderer final : public Renderer
{
public:
    std::shared_ptr<const Material> material; // none: plain

    Box Place() override;
    void Draw(DrawPass& pass) override;
    void OnAfterFrame() override;

private:
    std::vector<SpriteQuad> quads;
};

} // namespace engine
