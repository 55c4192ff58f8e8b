/*
 * Moves axis-parallel boxes by a matrix and tests them against a camera's six planes, so that what
 * lies outside needn't be drawn.
 */
#include "engine/draw/Box.h"

#include <glm/gtc/matrix_access.hpp>

namespace engine
{

Box Box::MovedBy(const Matrix4& matrix) const
{
    if (empty())
        return *this;
    Vector3 middle = Vector3(matrix * Vector4(center(), 1)), half = size() * 0.5f, reach(0);
    for (int i = 0; i < 3; i++)
        reach += glm::abs(Vector3(matrix[i])) * half[i];
    return {middle - reach, middle + reach};
}

Frustum::Frustum(const Matrix4& toClip)
{
    // Clip space holds -w <= y <= w, so i = 2 gives the plane w + y >= 0 and i = 3 gives w - y >=
    // 0.
    for (int i = 0; i < 6; i++)
        planes[i] = glm::row(toClip, 3) + (i % 2 ? -1.0f : 1.0f) * glm::row(toClip, i / 2);
}

bool Frustum::Overlaps(const Box& box) const
{
    for (const Vector4& plane : planes)
    {
        // If even the corner farthest along the plane's normal is behind it, the whole box is.
        Vector3 farthest(plane.x > 0 ? box.max.x : box.min.x, plane.y > 0 ? box.max.y : box.min.y,
            plane.z > 0 ? box.max.z : box.min.z);
        if (glm::dot(Vector3(plane), farthest) + plane.w < 0)
            return false;
    }
    return true;
}

} // namespace engine
