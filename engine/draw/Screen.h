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
    // Pixels of one logical pixel: 2 or 3 on a phone, where the eye and the finger count in logical ones.
    static float density() { return pixelsPerPoint; }
    static void density(float value) { pixelsPerPoint = value; }
    static float aspect() { return float(pixels.x) / float(std::max(1, pixels.y)); }

private:
    inline static glm::ivec2 pixels{1280, 720};
    inline static float pixelsPerPoint = 1;
};

} // namespace engine
