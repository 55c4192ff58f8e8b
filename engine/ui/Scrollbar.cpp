/*
 * Keeps a place and a visible part, both from 0 to 1, and shows them through the anchors of the
 * handle within its parent. The pointer goes the other way: a press notes the grip on the handle,
 * a drag turns the pointer's place into a value, and value() shows it and raises changed.
 */
#include "engine/ui/Scrollbar.h"

#include "engine/ui/Canvas.h"

namespace engine
{

void Scrollbar::Describe(Fields& fields)
{
    Control::Describe(fields);
    fields("value", place);
    fields("size", part);
    fields(NAMED(axis));
    fields.Optional(NAMED(handle));
    fields(NAMED(changed));
}

void Scrollbar::value(float value, Notify notify)
{
    value = std::clamp(value, 0.0f, 1.0f);
    // An unchanged value ends here without an event.
    if (place == value)
        return;
    place = value;
    Show();
    if (notify == Notify::Yes)
        changed(place);
}

void Scrollbar::size(float value)
{
    value = std::clamp(value, 0.0f, 1.0f);
    if (part == value)
        return;
    part = value;
    Show();
}

// In a long list the handle would get too small for a finger.
float Scrollbar::HandlePart() const
{
    constexpr float leastLength = 64, mostOfTheWay = 0.5f;
    const Element* way = handle ? handle->outer() : nullptr;
    // On a way of 400 the least part is 0.16; on one of 100 it would be 0.64 and is held to 0.5.
    const float least = way ? leastLength / std::max(1.0f, way->size()[int(axis)]) : 0;
    return std::max(part, std::min(least, mostOfTheWay));
}

void Scrollbar::Show()
{
    if (!handle)
        return;
    // The start runs from 0 to 1 - length, so at place 1 the handle ends exactly at the end of its
    // way.
    const float length = HandlePart(), start = place * (1 - length);
    Anchors anchors = handle->anchors();
    anchors.min[int(axis)] = start;
    anchors.max[int(axis)] = start + length;
    handle->anchors(anchors);
}

void Scrollbar::OnCreate()
{
    Control::OnCreate();
    // The least part depends on the length of the way, so a new size needs new anchors.
    if (Element* way = handle ? handle->outer() : nullptr)
        Listen(way->sizeChanged, &Scrollbar::Show);
}

void Scrollbar::OnEnable()
{
    Control::OnEnable();
    Show();
}

float Scrollbar::PlaceOf(const Pointer& pointer) const
{
    Element* way = handle ? handle->outer() : nullptr;
    if (!way)
        return 0;
    Rectangle area = way->rectangle();
    float distance = Canvas::ScreenToLocal(*way, pointer.position)[int(axis)] - area.min[int(axis)];
    // Beyond the ends this leaves 0 to 1; value() clamps what comes of it.
    return distance / std::max(1.0f, area.size()[int(axis)]);
}

// Beside the handle the pointer takes it by the middle.
void Scrollbar::OnPointerDown(const Pointer& pointer)
{
    Control::OnPointerDown(pointer);
    if (!held())
        return;
    const float length = HandlePart();
    grip = PlaceOf(pointer) - place * (1 - length);
    if (grip < 0 || grip > length)
    {
        // With length 0.2 a press at 0.7 gives (0.7 - 0.1) / 0.8 = 0.75, which puts the handle at
        // 0.6 to 0.8, around the pointer.
        grip = length / 2;
        OnDrag(pointer);
    }
}

void Scrollbar::OnDrag(const Pointer& pointer)
{
    // A handle as long as its way cannot move, and 1 - length would be a division by zero.
    if (const float length = HandlePart(); held() && length < 1)
        value((PlaceOf(pointer) - grip) / (1 - length));
}

} // namespace engine
