#pragma once

namespace engine
{

// Makes the cameras and what they draw known to templates.
void RegisterDraw();

} // namespace engine
