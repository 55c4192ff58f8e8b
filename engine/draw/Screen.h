#pragma once

#include "engine/base/Math.h"
#include "engine/event/Event.h"

namespace engine
{

// What the player looks at. The window keeps its size; without one it stays as it was set.
class Screen
{
public:
    static glm::ivec2 size() { return pixels; }
    static void size(glm::ivec2 value) { Change(pixels, value); }
    // Pixels of one logical pixel: 2 or 3 on a phone, where the eye and the finger count in logical ones.
    static float density() { return pixelsPerPoint; }
    static void density(float value) { Change(pixelsPerPoint, value); }
    static float aspect() { return float(pixels.x) / float(std::max(1, pixels.y)); }

    // How things are arranged depends on two answers alone: is it higher than wide, and is it as low as a phone that is
    // held sideways?
    static bool upright() { return pixels.y > pixels.x; }
    static bool low() { return float(pixels.y) < lowest * pixelsPerPoint; }
    static inline Event<> changed; // one of the two answers; what is on the screen has its old size until the layout

private:
    template <typename T>
    static void Change(T& field, T value)
    {
        const std::pair before(upright(), low());
        field = value;
        if (before != std::pair(upright(), low()))
            changed();
    }

    static constexpr float lowest = 480; // logical pixels
    inline static glm::ivec2 pixels{1280, 720};
    inline static float pixelsPerPoint = 1;
};

} // namespace engine
