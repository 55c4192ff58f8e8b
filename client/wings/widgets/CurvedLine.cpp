/*
 * Draws a curve as a strip of quads. CreateCurve makes the points along its middle, and Paint
 * keeps them until a corner of the element moves. Paint then widens each point to both sides by
 * half the thickness.
 */
#include "client/wings/widgets/CurvedLine.h"

#include "engine/ui/Painter.h"

using engine::Vector2;

std::vector<Vector2> CurvedLineUtils::CreateCurve(Vector2 start, Vector2 end, float segmentSize)
{
    // At least two, or the division by `samples - 1` would be by zero.
    const int samples = std::max(2, int(std::ceil(std::abs(end.y - start.y) / segmentSize)));
    std::vector<Vector2> points;
    for (int i = 0; i < samples; i++)
    {
        const float t = float(i) / float(samples - 1);
        // Height grows evenly, but the width follows a curve that is flat at both ends, which
        // makes the line upright there. At t = 0.25 it has covered 0.156 of the width.
        points.push_back(start + (end - start) * Vector2(t * t * (3 - 2 * t), t));
    }
    // Set exactly, because Paint compares it with the corner, and a rounding error would have the
    // points made anew each time.
    points.back() = end;
    return points;
}

void CurvedLine::Describe(engine::Fields& fields)
{
    Graphic::Describe(fields);
    fields(NAMED(thickness, segmentSize));
}

void CurvedLine::Paint(engine::Painter& painter)
{
    const engine::Rectangle area = element().rectangle();
    if (points.empty() || points.front() != area.min || points.back() != area.max)
        points = CurvedLineUtils::CreateCurve(area.min, area.max, segmentSize);
    const bool snaps = std::exchange(painter.snaps, false);
    Vector2 lastAside(thickness / 2, 0);
    for (size_t i = 1; i < points.size(); i++)
    {
        // The direction at a point is taken from its two neighbours, and the side is at right
        // angles to it. The last point has no next one and uses the level side, as the start does.
        const Vector2 around = points[std::min(i + 1, points.size() - 1)] - points[i - 1];
        const Vector2 aside = i + 1 == points.size() ? Vector2(thickness / 2, 0)
                                                     : glm::normalize(Vector2(around.y, -around.x)) * thickness * 0.5f;
        painter.Add({points[i - 1] - lastAside, points[i] - aside, points[i] + aside, points[i - 1] + lastAside},
            engine::Texture::White(), {Vector2(0, 0), Vector2(1, 0), Vector2(1, 1), Vector2(0, 1)}, paintColor());
        // The next quad begins with this same edge, so no gap opens at the bends.
        lastAside = aside;
    }
    painter.snaps = snaps;
}
