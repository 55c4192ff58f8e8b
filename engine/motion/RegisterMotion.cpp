/*
 * Hands the three component classes to ComponentType in one call.
 */
#include "engine/motion/RegisterMotion.h"

#include "engine/motion/Animator.h"
#include "engine/motion/ParticleRenderer.h"

namespace engine
{

void RegisterMotion() { ComponentType::Register<Animator, ParticleEmitter, ParticleRenderer>(); }

} // namespace engine
