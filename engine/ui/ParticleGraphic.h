#pragma once

#include "engine/motion/ParticleEmitter.h"
#include "engine/ui/Graphic.h"

namespace engine
{

// Shows the particles of the emitter on its object between the elements of the interface. Lengths are units of the
// canvas. The emitter had best be in ParticleSpace::Local: then they stay with the element when the layout changes.
class ParticleGraphic final : public Graphic
{
public:
    ParticleGraphic() { pointerTarget = false; }
    void Paint(Painter& painter) override;
    Rectangle paintedArea() const override; // where the particles are
};

} // namespace engine
