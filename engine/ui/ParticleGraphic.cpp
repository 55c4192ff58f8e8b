/*
 * Paints the particles of the emitter on the same object as turned quads, in the coordinates of
 * the element. Positions go through ToElement both for the area and for the quads, so that the two
 * agree. Without an emitter the area is just the element's rectangle and nothing is painted.
 */
#include "engine/ui/ParticleGraphic.h"

#include "engine/ui/Painter.h"

namespace engine
{

static Matrix4 ToElement(const ParticleEmitter& emitter)
{
    return emitter.space == ParticleSpace::Local ? Matrix4(1) : glm::inverse(emitter.object().worldMatrix());
}

Rectangle ParticleGraphic::paintedArea() const
{
    Rectangle area = element().rectangle();
    if (auto* emitter = Get<ParticleEmitter>())
        for (const Particle& particle : emitter->particles())
        {
            // Paint goes half the size each way, but a turned corner reaches further: at size 10
            // up to 7.1 from the middle. The whole size as reach covers every angle.
            Vector2 place(ToElement(*emitter) * Vector4(particle.position, 1)), reach(emitter->SizeOf(particle));
            area = {glm::min(area.min, place - reach), glm::max(area.max, place + reach)};
        }
    return area;
}

void ParticleGraphic::Paint(Painter& painter)
{
    auto* emitter = Get<ParticleEmitter>();
    if (!emitter || !emitter->sprite || emitter->particles().empty())
        return;

    Matrix4 toLocal = ToElement(*emitter);
    const Sprite& sprite = emitter->sprite;
    const Rectangle& uv = sprite.uv();
    Painter::Corners uvs = {uv.min, {uv.max.x, uv.min.y}, uv.max, {uv.min.x, uv.max.y}};
    // The longer side gets the particle's size: a sprite of 200 by 100 gives (1, 0.5).
    Vector2 shape = sprite.size() / std::max(sprite.size().x, sprite.size().y);
    for (const Particle& particle : emitter->particles())
    {
        float angle = ToRadians(particle.angle), half = emitter->SizeOf(particle) / 2;
        Vector2 right = half * shape.x * Vector2(std::cos(angle), std::sin(angle));
        Vector2 up = half * shape.y * Vector2(-std::sin(angle), std::cos(angle));
        Vector2 place(toLocal * Vector4(particle.position, 1));
        painter.Add({place - right - up, place + right - up, place + right + up, place - right + up}, sprite.texture(),
            uvs, emitter->ColorOf(particle) * paintColor());
    }
}

} // namespace engine
