#pragma once

#include "engine/base/Math.h"

namespace engine
{

enum class TouchPhase
{
    None,
    Began,
    Moved,
    Ended,
    Canceled
};

// One finger on the screen. After the finger has left, position says where that was.
struct Touch
{
    TouchPhase phase = TouchPhase::None;
    Vector2 position{0, 0};

    bool down() const { return phase == TouchPhase::Began || phase == TouchPhase::Moved; }
    bool operator==(const Touch&) const = default;
};

} // namespace engine
