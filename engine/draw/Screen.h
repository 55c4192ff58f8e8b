#pragma once

#include "engine/base/Math.h"

namespace engine
{

// The size in pixels of what the player looks at. The window keeps it; without one it stays as it was set.
class Screen
{
public:
    static glm::ivec2 size() { return pixels; }
    static void size(glm::ivec2 value) { pixels = value; }
    static float aspect() { return float(pixels.x) / float(std::max(1, pixels.y)); }

private:
    inline static glm::ivec2 pixels{1280, 720};
};

} // namespace engine
