/*
 * Measures and places children in a row or column. Measure adds up the wishes along the line and
 * takes the largest across it; Arrange then divides the actual size by those same wishes. Both
 * directions end in PlaceIn, which settles a child's final length and its alignment within the
 * room it was given.
 */
#include "engine/ui/LineLayout.h"

namespace engine
{

void LineLayout::Describe(Fields& fields)
{
    fields("padding", edges);
    fields("spacing", gap);
    fields("alignment", align);
    fields("expandWidth", expands[0]);
    fields("expandHeight", expands[1]);
    fields(NAMED(reversed));
}

float LineLayout::Padding(Axis axis) const
{
    return axis == Axis::Horizontal ? edges.left + edges.right : edges.top + edges.bottom;
}

LayoutWish LineLayout::Measure(Axis axis)
{
    LayoutWish total{0, 0, 0};
    auto children = elements();
    for (Element* element : children)
    {
        LayoutWish wish = element->wish(axis);
        for (float LayoutWish::*value : {&LayoutWish::min, &LayoutWish::preferred, &LayoutWish::flexible})
            total.*value = axis == along ? total.*value + wish.*value : std::max(total.*value, wish.*value);
    }
    // Gaps lie only between children: three with a gap of 8 add 16. The test for empty keeps
    // size() - 1 from wrapping around.
    float fixed = Padding(axis) + (axis == along && !children.empty() ? gap * float(children.size() - 1) : 0);
    return {total.min + fixed, total.preferred + fixed, total.flexible};
}

void LineLayout::Arrange(Axis axis)
{
    auto children = elements();
    if (axis == along)
        ArrangeAlong(children);
    else
        ArrangeAcross(children);
}

void LineLayout::ArrangeAlong(const std::vector<Element*>& elements)
{
    if (elements.empty())
        return;
    LayoutWish total{0, 0, 0};
    bool expand = expands[int(along)];
    // Expanding raises each share to at least 1, so a child without an opinion takes part while a
    // share of 3 stays 3.
    auto flexibleOf = [&](const LayoutWish& wish) { return expand ? std::max(wish.flexible, 1.0f) : wish.flexible; };
    for (Element* element : elements)
    {
        LayoutWish wish = element->wish(along);
        total.min += wish.min;
        total.preferred += wish.preferred;
        total.flexible += flexibleOf(wish);
    }

    float room = element().size()[int(along)] - Padding(along) - gap * float(elements.size() - 1);
    float surplus = std::max(0.0f, room - total.preferred);
    // With a least total of 100, a preferred total of 200 and room for 150 this is 0.5, and each
    // child gets the middle between its two sizes. Below 100 it stays 0 and the children reach
    // beyond the room.
    float ease = total.preferred > total.min // 1: all get what they prefer, 0: the least that they can do with
                     ? std::clamp((room - total.min) / (total.preferred - total.min), 0.0f, 1.0f)
                     : 1;
    bool downwards = along == Axis::Vertical;
    // Flexible children use up the surplus, so only without them is there something to align. A
    // column counts from the top while alignment counts from the bottom, hence 1 - y.
    float lead = total.flexible > 0 ? 0 : surplus * (downwards ? 1 - align.min.y : align.min.x);
    float place = lead + (downwards ? edges.top : edges.left);
    for (size_t i = 0; i < elements.size(); i++)
    {
        Element& child = *elements[reversed ? elements.size() - 1 - i : i];
        LayoutWish wish = child.wish(along);
        float length = glm::mix(wish.min, wish.preferred, ease);
        // With a surplus of 90, shares of 1 and 2 add 30 and 60.
        if (total.flexible > 0)
            length += surplus * flexibleOf(wish) / total.flexible;
        // y grows upwards, so a column is turned over: at height 100, place 10 and length 20 the
        // child starts at 70.
        PlaceIn(child, along, downwards ? element().size().y - place - length : place, length);
        place += length + gap;
    }
}

void LineLayout::ArrangeAcross(const std::vector<Element*>& elements)
{
    Axis across = along == Axis::Horizontal ? Axis::Vertical : Axis::Horizontal;
    float room = element().size()[int(across)] - Padding(across);
    for (Element* element : elements)
        PlaceIn(*element, across, across == Axis::Horizontal ? edges.left : edges.bottom, room);
}

void LineLayout::PlaceIn(Element& element, Axis axis, float start, float room)
{
    LayoutWish wish = element.wish(axis);
    bool fills = axis == along || expands[int(axis)] || wish.flexible > 0;
    // The upper bound of the clamp is never below the lower one, even where the smallest size
    // exceeds the room. The child then sticks out, and the alignment decides on which side.
    float length =
        fills && !element.keepsOwnSize(axis) ? room : std::clamp(wish.preferred, wish.min, std::max(room, wish.min));
    element.Place(axis, start + (room - length) * align.min[int(axis)], length);
}

} // namespace engine
