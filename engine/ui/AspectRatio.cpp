/*
 * Derives an element's size from its ratio of width to height.
 */
#include "engine/ui/AspectRatio.h"

namespace engine
{

Vector2 AspectRatio::SizeIn(Vector2 parent) const
{
    // With ratio 2 in a parent of 100 by 100, Fit gives 100 by 50 and Fill 200 by 100.
    bool widthDecides = (parent.x < parent.y * ratio) == (mode == AspectMode::Fit);
    return widthDecides ? Vector2(parent.x, parent.x / ratio) : Vector2(parent.y * ratio, parent.y);
}

LayoutWish AspectRatio::Measure(Axis axis)
{
    if (axis == Axis::Horizontal || FollowsParent() || ratio <= 0)
        return {};
    float height = Element::Of(*this).size().x / ratio;
    return {height, height, -1};
}

} // namespace engine
