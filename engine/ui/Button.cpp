#include "engine/ui/Button.h"

namespace engine
{

void Button::Describe(Fields& fields)
{
    Control::Describe(fields);
    fields("clicked", clicked);
    fields("content", content);
    fields("pressedDepth", pressedDepth);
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
    bool down = state() == ControlState::Pressed;
    if (lowered == down || !content)
        return;
    lowered = down;
    content->offset(content->offset() - Vector2(0, down ? pressedDepth : -pressedDepth));
}

} // namespace engine
