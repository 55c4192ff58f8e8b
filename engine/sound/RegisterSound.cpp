/*
 * Hands both sound components to the component types in one call.
 */
#include "engine/sound/RegisterSound.h"

#include "engine/sound/AudioListener.h"
#include "engine/sound/AudioSource.h"

namespace engine
{

void RegisterSound() { ComponentType::Register<AudioSource, AudioListener>(); }

} // namespace engine
