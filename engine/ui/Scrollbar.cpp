#include "engine/ui/Scrollbar.h"

#include "engine/ui/Canvas.h"

namespace engine
{

void Scrollbar::Describe(Fields& fields)
{
    Control::Describe(fields);
    fields("value", place);
    fields("size", part);
    fields("axis", axis);
    fields.Optional("handle", handle);
    fields("changed", changed);
}

void Scrollbar::value(float value, Notify notify)
{
    value = std::clamp(value, 0.0f, 1.0f);
    if (place == value)
        return;
    place = value;
    Show();
    if (notify == Notify::Yes)
        changed(place);
}

void Scrollbar::size(float value)
{
    value = std::clamp(value, 0.05f, 1.0f); // still large enough to be grabbed
    if (part == value)
        return;
    part = value;
    Show();
}

void Scrollbar::Show()
{
    if (!handle)
        return;
    Anchors anchors = handle->anchors();
    anchors.min[int(axis)] = place * (1 - part);
    anchors.max[int(axis)] = place * (1 - part) + part;
    handle->anchors(anchors);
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
    return distance / std::max(1.0f, area.size()[int(axis)]);
}

// Beside the handle the pointer takes it by the middle.
void Scrollbar::OnPointerDown(const Pointer& pointer)
{
    Control::OnPointerDown(pointer);
    if (!held())
        return;
    grip = PlaceOf(pointer) - place * (1 - part);
    if (grip < 0 || grip > part)
    {
        grip = part / 2;
        OnDrag(pointer);
    }
}

void Scrollbar::OnDrag(const Pointer& pointer)
{
    if (held() && part < 1)
        value((PlaceOf(pointer) - grip) / (1 - part));
}

} // namespace engine
