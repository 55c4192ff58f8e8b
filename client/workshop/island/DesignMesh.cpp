/*
 * Blends two vertices in position, texture place and colour, alpha included. A t outside 0 to 1 is
 * clamped, so 1.2 gives b.
 */
#include "client/workshop/island/DesignMesh.h"

DesignMesh::Vertex DesignMesh::Lerp(const Vertex& a, const Vertex& b, float t)
{
    t = std::clamp(t, 0.f, 1.f);
    const engine::Color &from = a.color, &to = b.color;
    return {glm::mix(a.pos, b.pos, t), glm::mix(a.uv, b.uv, t),
        {std::lerp(from.r, to.r, t), std::lerp(from.g, to.g, t), std::lerp(from.b, to.b, t),
            std::lerp(from.a, to.a, t)}};
}
