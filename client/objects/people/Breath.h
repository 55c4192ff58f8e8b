#pragma once

#include "engine/motion/ParticleEmitter.h"

class HumanoidController;

// The clouds before the mouth of who stands still in the cold.
class Breath
{
public:
    void Begin(const engine::ParticleEmitter& source, engine::SceneObject& parent);
    void Update(const HumanoidController& person, int airHeat, bool freezes);

private:
    engine::Ref<engine::ParticleEmitter> clouds; // none: it isn't seen
    double lastTime = 0;
};
