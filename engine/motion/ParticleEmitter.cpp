/*
 * Simulates short-lived particles in a vector, once a frame through Step. Step calls Advance,
 * which moves the living, removes the expired and then sets new ones free; the events are raised
 * after that. Play and Stop change the state and its counters, and Step turns Ending into Stopped
 * once the vector is empty. Positions and velocities are kept in the emitter's space, so what
 * comes from the world is converted first.
 */
#include "engine/motion/ParticleEmitter.h"

#include "engine/base/Guarded.h"
#include "engine/scene/Runtime.h"

namespace engine
{

void ParticleEmitter::Describe(Fields& fields)
{
    fields(NAMED(sprite, emission, rate, burst, limit, duration, loop, playOnEnable, destroyAtEnd, space, life, speed,
        size, spin, direction, area, gravity, drag, color, sizeOverLife, alphaOverLife));
    fields.Optional(NAMED(target));
    fields(NAMED(stopped, arrived));
    fields.Operation("Play", &ParticleEmitter::Play);
    fields.Operation("Stop", &ParticleEmitter::Stop);
    fields.Operation("Restart", &ParticleEmitter::Restart);
}

void ParticleEmitter::OnEnable()
{
    // Emitters with different instance numbers draw from different sequences.
    random.seed(object().instanceNumber());
    frames = Runtime::Current().animate.Add(this, &ParticleEmitter::Step);
    if (playOnEnable)
        Play();
}

void ParticleEmitter::OnDisable()
{
    frames.Disconnect();
    // Particles go at once and the state is set directly, so `stopped` isn't raised.
    Clear();
    state = State::Stopped;
}

void ParticleEmitter::Play()
{
    state = State::Emitting;
    paused = false;
    played = 0;
    // The burst is put down as particles already due, and the next Advance sets them free.
    due = float(burst);
    freed = 0;
}

void ParticleEmitter::Pause() { paused = true; }

void ParticleEmitter::Stop()
{
    if (state == State::Emitting)
        state = State::Ending;
}

void ParticleEmitter::Clear() { alive.clear(); }

void ParticleEmitter::Seek(float seconds)
{
    static constexpr float step = 1.0f / 30;
    // A fixed seed and fixed steps make the result repeatable. Seek(0.05) advances by 1/30 and
    // then by the remaining 1/60 of a second.
    random.seed(1);
    Restart();
    for (; seconds > 0; seconds -= step)
        Advance(std::min(step, seconds));
    // Arrivals on the way here are dropped, or the first Step after the pause would report them.
    arrivals = 0;
    paused = true;
}

void ParticleEmitter::Emit(Vector3 position, Vector3 velocity, float size)
{
    if (space == ParticleSpace::Local)
    {
        // With w = 1 the position takes the object's translation, with w = 0 the velocity doesn't.
        Matrix4 toLocal = glm::inverse(object().worldMatrix());
        position = toLocal * Vector4(position, 1);
        velocity = toLocal * Vector4(velocity, 0);
    }
    alive.push_back({position, velocity, size, 0, Draw(spin), Draw(life)});
}

Matrix4 ParticleEmitter::toWorld() const { return space == ParticleSpace::World ? Matrix4(1) : object().worldMatrix(); }

Color ParticleEmitter::ColorOf(const Particle& particle) const
{
    return color.WithAlpha(color.a * alphaOverLife.Evaluate(particle.age / particle.life));
}

float ParticleEmitter::SizeOf(const Particle& particle) const
{
    return particle.size * sizeOverLife.Evaluate(particle.age / particle.life);
}

// --- Each frame

void ParticleEmitter::Step()
{
    // Particles from Emit move even while the emitter is stopped.
    if (paused || (state == State::Stopped && alive.empty()))
        return;
    Advance(clock().delta());

    bool ended = state == State::Ending && alive.empty();
    // Set before the handlers run, so that one of them can call Play without being overruled.
    if (ended)
        state = State::Stopped;
    Guarded(object().name,
        [&]
        {
            for (int count = std::exchange(arrivals, 0); count > 0; count--)
                arrived();
            if (ended)
                stopped();
        });
    if (ended && destroyAtEnd)
        Destroy(&object());
}

void ParticleEmitter::Advance(float seconds)
{
    std::optional<Vector3> aim;
    if (target)
        aim = Vector3(glm::inverse(toWorld()) * Vector4(target->worldPosition(), 1));
    // Moving comes before setting free, so a new particle is first seen at age 0, where it began.
    for (Particle& particle : alive)
        Move(particle, seconds, aim);
    size_t before = alive.size();
    std::erase_if(alive, [](const Particle& particle) { return particle.age >= particle.life; });
    // With a target, the end of a particle's life is its arrival.
    if (aim)
        arrivals += int(before - alive.size());

    if (state != State::Emitting)
        return;
    float left = loop ? seconds : std::min(seconds, duration - played);
    played += seconds;
    // Fractions carry over: a rate of 10 over 0.25 seconds makes 2.5 due, two go free and 0.5
    // waits. Those above the limit are used up as well, so they don't pile up.
    due += emission ? rate * left : 0;
    for (; due >= 1; due--)
        if ((loop ? int(alive.size()) : freed) < limit)
            SetFree();
    if (!loop && played >= duration)
        Stop();
}

float ParticleEmitter::Draw(Vector2 range)
{
    // The distribution leaves out its upper bound, so the bound moves up by one float. The max
    // keeps it from lying below the lower one, which the distribution doesn't allow.
    return std::uniform_real_distribution<float>(range.x, std::max(range.x, std::nextafter(range.y, range.y + 1)))(
        random);
}

void ParticleEmitter::SetFree()
{
    freed++;
    // A direction of "90 40" gives angles from 50 to 130 degrees.
    float angle = ToRadians(direction.x + Draw({-direction.y, direction.y}));
    Vector3 position(Draw({-area.x / 2, area.x / 2}), Draw({-area.y / 2, area.y / 2}), 0);
    Vector3 velocity = Draw(speed) * Vector3(std::cos(angle), std::sin(angle), 0);
    if (space == ParticleSpace::World)
    {
        position = object().worldMatrix() * Vector4(position, 1);
        // Rotation alone, so the object's scale doesn't change the speed.
        velocity = object().worldRotation() * velocity;
    }
    // The least life keeps age / life from dividing by zero.
    alive.push_back({position, velocity, Draw(size), 0, Draw(spin), std::max(0.01f, Draw(life))});
}

void ParticleEmitter::Move(Particle& particle, float seconds, const std::optional<Vector3>& aim) const
{
    particle.velocity += gravity * seconds;
    // The exponential slows by the same share whatever the frame rate: a drag of 1 leaves about 37
    // % after a second.
    particle.velocity *= std::exp(-drag * seconds);
    particle.position += particle.velocity * seconds;
    particle.angle += particle.spin * seconds;
    float left = particle.life - particle.age;
    particle.age += seconds;
    if (aim && left > 0)
    {
        // The pull grows, and in its last moment the particle is there.
        float passed = std::min(1.0f, particle.age / particle.life);
        // With a life of 1, a step of 0.1 from age 0.5 covers 0.1 / 0.5 * 0.36 * 2 = 14 % of the
        // way. The step that ends the life has a share of at least 2, cut to 1, and lands on the
        // target.
        particle.position += (*aim - particle.position) * std::min(1.0f, seconds / left * passed * passed * 2);
    }
}

} // namespace engine
