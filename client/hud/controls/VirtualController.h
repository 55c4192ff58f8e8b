#pragma once

#include "client/interaction/IJoystick.h"
#include "engine/ui/Element.h"
#include "engine/ui/Pointer.h"

// The stick for fingers: its knob follows the finger that leans it. It is there once the screen has been touched and as
// long as nothing is written, in
// the left corner of a lying screen and in the middle of an upright one.
class VirtualController : public engine::Component,
                          public virtual IJoystick,
                          public virtual engine::IPointerPress,
                          public virtual engine::IPointerDrag
{
public:
    void Describe(engine::Fields& fields) override;
    void OnFrame() override;
    void OnDisable() override { Lean({0, 0}); }

    engine::Vector2 Direction() const override { return direction; }
    engine::Vector2 taken() const; // how far it reaches into the left corner, to the right of it or above it

    void OnPointerDown(const engine::Pointer& pointer) override { Follow(pointer); }
    void OnPointerUp(const engine::Pointer& pointer) override { Lean({0, 0}); }
    void OnBeginDrag(const engine::Pointer& pointer) override {}
    void OnDrag(const engine::Pointer& pointer) override { Follow(pointer); }
    void OnEndDrag(const engine::Pointer& pointer) override { Lean({0, 0}); }

private:
    void Follow(const engine::Pointer& pointer);
    void Lean(engine::Vector2 to);

    engine::Ref<engine::Element> stick, knob;
    engine::Vector2 direction{0, 0};
};
