#pragma once

#include "engine/scene/Component.h"

// Room that is kept free only while the screen is held one way. Screens tell it how, also while it is hidden.
class SafeAreaSpaceholder : public engine::Component
{
public:
    enum Orientation : int
    {
        landscape = 1,
        portrait
    };

    void OnOrientationChanged(Orientation orientation) { object().active(orientation == activeOrientation); }
    void Describe(engine::Fields& fields) override { fields("activeOrientation", activeOrientation); }

private:
    Orientation activeOrientation = landscape;
};
