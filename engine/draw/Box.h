#pragma once

#include "engine/base/Math.h"

namespace engine
{

// An axis-parallel box in the world.
struct Box
{
    Vector3 min{std::numeric_limits<float>::max()}, max{std::numeric_limits<float>::lowest()};

    bool operator==(const Box&) const = default;
    bool empty() const { return min.x > max.x; }
    Vector3 center() const { return (min + max) * 0.5f; }
    Vector3 size() const { return max - min; }
    void Include(Vector3 point)
    {
        min = glm::min(min, point);
        max = glm::max(max, point);
    }
    void Include(const Box& other)
    {
        min = glm::min(min, other.min);
        max = glm::max(max, other.max);
    }
    Box MovedBy(const Matrix4& matrix) const; // the box around this one after the move
};

struct Ray
{
    Vector3 origin, direction;

    // Where it meets the plane of that height.
    Vector3 AtHeight(float height = 0) const { return origin + direction * ((height - origin.y) / direction.y); }
};

// What a camera can see: six planes.
class Frustum
{
public:
    explicit Frustum(const Matrix4& toClip);
    bool Overlaps(const Box& box) const;

private:
    std::array<Vector4, 6> planes;
};

} // namespace engine
