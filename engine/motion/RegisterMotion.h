#pragma once

namespace engine
{

// Makes the Animator and the components for particles known to templates.
void RegisterMotion();

} // namespace engine
