#pragma once

#include "engine/input/Touch.h"

namespace engine
{

enum class PointerAction
{
    Moved,
    Pressed,
    Released,
    Canceled,
    Scrolled
};
enum class PointerButton
{
    Left,
    Right,
    Middle
};

// One step of the mouse or of a finger, for whoever hits things on the screen. Positions are pixels from the
// lower left corner.
struct PointerEvent
{
    static constexpr int mouse = -1;

    int pointer = mouse; // or the finger's place, from 0
    PointerAction action = PointerAction::Moved;
    Vector2 position{0, 0};
    PointerButton button = PointerButton::Left; // of a press or release
    Vector2 scroll{0, 0};                       // 120 a notch, y away from the player
};

} // namespace engine
