#pragma once

#include "engine/base/Math.h"

// The colours of one part of a toggle button while it is on, and while it is off.
struct ToggledColors
{
    static constexpr float kDisabledFade = 0.6f;

    engine::Color On, Off;

    void Init(const engine::Color& baseColor, bool useAlpha)
    {
        On = baseColor;
        Off = baseColor.WithAlpha(baseColor.a * (useAlpha ? kDisabledFade : 1));
    }
    const engine::Color& Of(bool toggled) const { return toggled ? On : Off; }
};
