/*
 * Places the menu's parts by angle around its middle, each axis on its own, with cosine giving the
 * horizontal and sine the vertical position. Hidden buttons take no room, so the header sinks when
 * the upper slots are empty.
 */
#include "client/interaction/menu/CMLayout.h"

using namespace engine;

void CMLayout::Describe(Fields& fields)
{
    fields(NAMED(radius, actionButtonSize, headerSpacing, centerRing, header, top, upperRight, lowerRight, lowerLeft,
        upperLeft));
}

LayoutWish CMLayout::Measure(Axis)
{
    // With the default sizes, 2 * 130 + 96 = 356.
    const float side = 2 * radius + actionButtonSize;
    return {side, side, 0};
}

// The middle is counted from that of the menu.
void CMLayout::PlaceAt(Element& element, Axis axis, float middle, float length) const
{
    element.Place(axis, this->element().size()[int(axis)] / 2 + middle - length / 2, length);
}

void CMLayout::Arrange(Axis axis)
{
    // About 118 with the default sizes.
    const float ring = (radius - 0.707f * actionButtonSize) * 1.9f;
    PlaceAt(*centerRing, axis, 0, ring);

    float highest = ring / 2; // upper edge of what the header stands on
    const std::pair<Element*, float> places[]{{lowerLeft.get(), 210}, {lowerRight.get(), 330}, {upperRight.get(), 30},
        {upperLeft.get(), 150}, {top.get(), 90}};
    for (auto [slot, degrees] : places)
    {
        if (!slot->object().active())
            continue;
        const float angle = glm::radians(degrees);
        PlaceAt(*slot, axis, radius * (axis == Axis::Horizontal ? std::cos(angle) : std::sin(angle)), actionButtonSize);
        // Each upper slot overwrites the value, so top has to stay last in the list: it gives 130
        // + 48 = 178, upperRight only 65 + 48 = 113.
        if (degrees < 180)
            highest = radius * std::sin(angle) + actionButtonSize / 2;
    }

    const float length = header->wish(axis).preferred;
    PlaceAt(*header, axis, axis == Axis::Horizontal ? 0 : highest + headerSpacing + length / 2, length);
}
