#pragma once

#include "engine/base/Math.h"

// A stick on the screen that the player leans towards where to go.
struct IJoystick
{
    virtual ~IJoystick() = default;
    virtual engine::Vector2 Direction() const = 0; // at most 1 long; zero when released
};
