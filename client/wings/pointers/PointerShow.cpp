/*
 * Feeds the mouse to an InputController and shows what comes back. OnPointer turns the engine's
 * mouse events into calls on the controller, which decides whether they count and fires its own
 * events; the listeners set up in OnCreate pass those to Tell, which writes the text and moves the
 * mark. Fingers take the same way back without passing OnPointer.
 */
#include "client/wings/pointers/PointerShow.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/Ui.h"

void PointerShow::OnCreate()
{
    Listen(pointers->onButtonDownCB, [this](Vector2 place) { Tell("down", place); });
    Listen(pointers->onButtonDragCB, [this](Vector2 place, Vector2, float) { Tell("drag", place); });
    Listen(pointers->onButtonUpCB, [this](Vector2 place) { Tell("up", place); });
    Listen(pointers->onButton2DownCB, [this](Vector2 place) { Tell("second button down", place); });
    Listen(pointers->onButton2UpCB, [this](Vector2 place) { Tell("second button up", place); });
    Listen(engine::Ui::Current().input.pointerEvent, &PointerShow::OnPointer);
}

void PointerShow::Tell(const std::string& what, Vector2 place)
{
    text->text(fmt::format("{} at {:.0f} {:.0f}", what, place.x, place.y));
    engine::Canvas::MoveTo(*mark, place);
}

void PointerShow::OnPointer(const engine::PointerEvent& event)
{
    // Touches stop here because the controller polls them itself and would otherwise get them
    // twice.
    if (event.pointer != event.mouse || !activeAndEnabled())
        return;
    using enum engine::PointerAction;
    // Gives each button an id of its own, counted down from event.mouse, so the release of one
    // button does not end the press of another. Drags are sent with event.mouse itself and so
    // belong to the button whose value is 0.
    const int id = event.mouse - int(event.button);
    const bool second = event.button == engine::PointerButton::Right;
    if (event.action == Pressed)
        second ? pointers->OnButton2Down(event.position, id) : pointers->OnButtonDown(event.position, id);
    else if (event.action == Released)
        second ? pointers->OnButton2Up(event.position, id) : pointers->OnButtonUp(event.position, id);
    else if (event.action == Moved && pointers->isMouseMoving())
        pointers->OnButtonDrag(event.position, mouse, clock().delta(), event.mouse);
    // Stored last, because a drag hands over the previous place together with the new one.
    mouse = event.position;
}
