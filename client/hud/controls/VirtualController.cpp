/*
 * Places an on-screen stick and turns a pointer position into a direction no longer than 1.
 * Pointer events lead to Follow, which measures from the centre, and on to Lean, which stores the
 * direction and moves the knob; letting go or disabling leans it back to zero.
 */
#include "client/hud/controls/VirtualController.h"

#include "client/hud/speech/SpeechInput.h"
#include "client/interaction/GameUi.h"
#include "engine/draw/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Ui.h"

using engine::Vector2;

void VirtualController::Describe(engine::Fields& fields) { fields(NAMED(stick, knob)); }

void VirtualController::OnFrame()
{
    stick->object().active(engine::Ui::Current().input.touchscreenPresent && !GameUi<SpeechInput>()->isOpen());
    const Vector2 corner(engine::Screen::upright() ? 0.5f : 0, 0);
    stick->anchors({corner, corner});
    stick->pivot(corner);
}

Vector2 VirtualController::taken() const
{
    if (!stick->object().active())
        return {0, 0};
    return engine::Screen::upright() ? Vector2(0, stick->size().y) : Vector2(stick->size().x, 0);
}

void VirtualController::Follow(const engine::Pointer& pointer)
{
    Vector2 way = engine::Canvas::ScreenToLocal(*stick, pointer.position) - stick->rectangle().center();
    Lean(way / (stick->size() / 2.f));
}

void VirtualController::Lean(Vector2 to)
{
    float length = glm::length(to);
    // A finger beyond the rim keeps its direction but counts as 1: (3, 4) has length 5 and gives
    // (0.6, 0.8).
    direction = length > 1 ? to / length : to;
    constexpr float reach = 0.6f; // of the way to the rim, so that the knob stays on its base
    knob->offset(direction * stick->size() / 2.f * reach);
}
