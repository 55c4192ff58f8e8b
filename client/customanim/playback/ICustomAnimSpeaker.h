#pragma once

#include "engine/base/Math.h"

// On a character that performs an animation: shows what it says. One without it keeps silent.
struct ICustomAnimSpeaker
{
    virtual ~ICustomAnimSpeaker() = default;
    virtual void Say(const std::string& text, const engine::Color& color, int sizeLevel) = 0;
};
