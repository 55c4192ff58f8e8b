/*
 * Draws straight pieces between the centres of other elements, which FindPlaces carries through
 * world space into this element's own coordinates. Painting and measuring the area each look the
 * centres up anew, so neither needs the other to have run.
 */
#include "engine/ui/Connector.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/Painter.h"

namespace engine
{

void Connector::Describe(Fields& fields)
{
    Graphic::Describe(fields);
    fields(NAMED(points, thickness));
}

void Connector::FindPlaces() const
{
    places.clear();
    Matrix4 fromWorld = glm::inverse(object().worldMatrix());
    for (auto& point : points)
        if (point)
            places.emplace_back(fromWorld * point->object().worldMatrix() * Vector4(point->rectangle().center(), 0, 1));
}

Rectangle Connector::paintedArea() const
{
    FindPlaces();
    if (places.empty())
        return {};
    Rectangle area{places[0], places[0]};
    for (Vector2 place : places)
        area = {glm::min(area.min, place), glm::max(area.max, place)};
    // Half the thickness ahead and half aside put a corner at most about 0.71 of the thickness
    // away, so a margin of one thickness holds it.
    return {area.min - thickness, area.max + thickness};
}

// Each piece reaches half its thickness over its ends, so that no corner gapes.
void Connector::Paint(Painter& painter)
{
    FindPlaces();
    bool snaps = std::exchange(painter.snaps, false);
    for (size_t i = 1; i < places.size(); i++)
    {
        Vector2 way = places[i] - places[i - 1];
        // Places that coincide give no direction, and normalize would divide by zero.
        if (glm::length(way) < 0.01f)
            continue;
        // With thickness 4 and a way of (10, 0), ahead is (2, 0) and aside (0, 2): the piece spans
        // -2 to 12 along the way.
        Vector2 ahead = glm::normalize(way) * thickness * 0.5f, aside(-ahead.y, ahead.x);
        Vector2 from = places[i - 1] - ahead, to = places[i] + ahead;
        painter.Add({from - aside, to - aside, to + aside, from + aside}, Texture::White(),
            {Vector2(0, 0), Vector2(1, 0), Vector2(1, 1), Vector2(0, 1)}, paintColor());
    }
    painter.snaps = snaps;
}

} // namespace engine
