#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Element.h"

// Lifts a window while the player writes in it, so that a keyboard on the screen covers none of it. Where there isn't
// room for all of the window, it is the field that stays in sight.
class RoomForKeyboard : public engine::Component
{
public:
    void OnAfterFrame() override;

private:
    float WantedLift() const;

    float lift = 0; // in the units of the canvas, as all here
};
