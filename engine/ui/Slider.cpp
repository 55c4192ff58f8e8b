/*
 * Holds a number between two limits and shows it as a share of the way, through the anchors of the
 * fill and the handle. Mouse, finger and arrow keys all end in value(), which limits the number,
 * shows it and raises changed if it differs. Enabling and changed fields limit it too, but without
 * an event.
 */
#include "engine/ui/Slider.h"

#include "engine/ui/Canvas.h"

namespace engine
{

void Slider::Describe(Fields& fields)
{
    Control::Describe(fields);
    fields("value", number);
    fields("min", lowest);
    fields("max", highest);
    fields(NAMED(wholeNumbers, axis));
    fields.Optional(NAMED(fill, handle));
    fields(NAMED(changed));
}

float Slider::Limited(float value) const
{
    // With highest below lowest the range shrinks to lowest, as std::clamp needs its limits in
    // order.
    value = std::clamp(value, lowest, std::max(lowest, highest));
    return wholeNumbers ? std::nearbyint(value) : value;
}

void Slider::value(float value, Notify notify)
{
    value = Limited(value);
    if (number == value)
        return;
    number = value;
    Show();
    if (notify == Notify::Yes)
        changed(number);
}

void Slider::range(float min, float max)
{
    lowest = min;
    highest = max;
    value(number);
    // value() returns early when the number stays, yet its share may be new: 5 is half of 0 to 10
    // but a quarter of 0 to 20.
    Show();
}

void Slider::Show()
{
    // An empty range counts as 0 instead of dividing by zero.
    float share = highest > lowest ? (number - lowest) / (highest - lowest) : 0;
    if (fill)
    {
        Anchors anchors = fill->anchors();
        anchors.min[int(axis)] = 0;
        anchors.max[int(axis)] = share;
        fill->anchors(anchors);
    }
    if (handle)
    {
        Anchors anchors = handle->anchors();
        // Both anchors lie on the same point, so along the axis the handle keeps its own size.
        anchors.min[int(axis)] = anchors.max[int(axis)] = share;
        handle->anchors(anchors);
    }
}

void Slider::OnEnable()
{
    Control::OnEnable();
    number = Limited(number);
    Show();
}

void Slider::OnFieldsChanged()
{
    Control::OnFieldsChanged();
    number = Limited(number);
    Show();
}

void Slider::MoveTo(const Pointer& pointer)
{
    // The pointer is measured along the parent of the handle, else that of the fill, else the
    // slider's own element.
    Element* way = handle ? handle->outer() : fill ? fill->outer() : object().Get<Element>();
    if (!way || !CanBeUsed())
        return;
    Rectangle area = way->rectangle();
    float place = Canvas::ScreenToLocal(*way, pointer.position)[int(axis)] - area.min[int(axis)];
    // 50 along a way of 200 is a quarter, so 25 in a range of 0 to 100. Beyond the ends it stays
    // at the limit.
    value(glm::mix(lowest, highest, std::clamp(place / std::max(1.0f, area.size()[int(axis)]), 0.0f, 1.0f)));
}

static bool IsFinger(const Pointer& pointer) { return pointer.number != PointerEvent::mouse; }

void Slider::OnPointerDown(const Pointer& pointer)
{
    Control::OnPointerDown(pointer);
    // A finger may be about to scroll a list around the slider, so its press changes nothing yet;
    // OnPointerUp moves the slider if no drag came of it.
    if (pointer.button == PointerButton::Left && !IsFinger(pointer))
        MoveTo(pointer);
}

void Slider::OnPointerUp(const Pointer& pointer)
{
    Control::OnPointerUp(pointer);
    if (IsFinger(pointer) && !pointer.dragging)
        MoveTo(pointer);
}

bool Slider::WantsDrag(const Pointer& pointer) const
{
    Vector2 way = glm::abs(pointer.position - pointer.pressPosition);
    // A finger that moves more across the slider than along it leaves the drag to the parents.
    return !IsFinger(pointer) || way[int(axis)] >= way[1 - int(axis)];
}

void Slider::OnDrag(const Pointer& pointer)
{
    if (pointer.button == PointerButton::Left)
        MoveTo(pointer);
}

bool Slider::OnMove(MoveDirection direction)
{
    bool up = direction == MoveDirection::Right || direction == MoveDirection::Up;
    bool along = (direction == MoveDirection::Left || direction == MoveDirection::Right) == (axis == Axis::Horizontal);
    // A range of 0 to 50 moves by 5 a key, or by 1 with whole numbers.
    float step = wholeNumbers ? 1 : (highest - lowest) / 10;
    if (along && CanBeUsed())
        value(number + (up ? step : -step));
    // Keys along the axis count as used even at the end or when the slider cannot be used, so the
    // selection stays; those across it move the selection on.
    return along;
}

} // namespace engine
