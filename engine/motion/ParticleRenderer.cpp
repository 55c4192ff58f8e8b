/*
 * Turns the emitter's particles into world-space quads. Place rebuilds the quads and their
 * bounding box, and Draw hands over what the latest Place left behind. OnAfterFrame reports a
 * change while there is something to show or to take away.
 */
#include "engine/motion/ParticleRenderer.h"

namespace engine
{

void ParticleRenderer::OnAfterFrame()
{
    auto* emitter = Get<ParticleEmitter>();
    // Old quads count too: after the last particle has gone, they still have to be cleared.
    if (!quads.empty() || (emitter && !emitter->particles().empty()))
        Changed();
}

Box ParticleRenderer::Place()
{
    quads.clear();
    Box box;
    auto* emitter = Get<ParticleEmitter>();
    if (!emitter || !emitter->sprite)
        return box;

    const Sprite& sprite = emitter->sprite;
    Matrix4 toWorld = emitter->toWorld();
    // The longer side becomes 1: a sprite of 2 by 1 gets the shape 1 by 0.5.
    Vector2 shape = sprite.size() / std::max(sprite.size().x, sprite.size().y);
    for (const Particle& particle : emitter->particles())
    {
        float angle = ToRadians(particle.angle), size = emitter->SizeOf(particle);
        Vector3 right = size * shape.x * Vector3(std::cos(angle), std::sin(angle), 0);
        Vector3 up = size * shape.y * Vector3(-std::sin(angle), std::cos(angle), 0);
        SpriteQuad quad;
        quad.right = toWorld * Vector4(right, 0);
        quad.up = toWorld * Vector4(up, 0);
        // A quad starts at its corner but a particle's position is its middle, hence half of both
        // sides back.
        quad.origin = Vector3(toWorld * Vector4(particle.position, 1)) - (quad.right + quad.up) * 0.5f;
        quad.uv = sprite.uv();
        quad.color = emitter->ColorOf(particle);
        for (Vector3 corner :
            {quad.origin, quad.origin + quad.right, quad.origin + quad.up, quad.origin + quad.right + quad.up})
            box.Include(corner);
        quads.push_back(quad);
    }
    return box;
}

void ParticleRenderer::Draw(DrawPass& pass)
{
    if (auto* emitter = Get<ParticleEmitter>(); emitter && !quads.empty())
        pass.Add(quads, emitter->sprite.texture(), material);
}

} // namespace engine
