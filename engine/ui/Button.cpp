/*
 * Passes clicks on to the clicked event while the control can be used, and shifts the content
 * while it is pressed.
 */
#include "engine/ui/Button.h"

namespace engine
{

void Button::Describe(Fields& fields)
{
    Control::Describe(fields);
    fields(NAMED(clicked));
    fields.Optional(NAMED(content));
    fields(NAMED(pressedDepth));
    fields.Operation("Click", &Button::Click);
}

void Button::Click()
{
    if (CanBeUsed())
        clicked();
}

void Button::OnPointerClick(const Pointer& pointer)
{
    if (pointer.button == PointerButton::Left)
        Click();
}

void Button::OnStateChanged()
{
    // Any state but Pressed shifts by 0, which undoes the press.
    if (content)
        content->shift({0, state() == ControlState::Pressed ? -pressedDepth : 0});
}

} // namespace engine
