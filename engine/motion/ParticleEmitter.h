#pragma once

#include "engine/draw/Sprite.h"
#include "engine/motion/Curve.h"
#include "engine/scene/AuthoredEvent.h"

#include <random>

namespace engine
{

enum class ParticleSpace
{
    World, // particles stay where they are when the emitter moves
    Local
};

// Something small and short-lived that an emitter has set free.
struct Particle
{
    Vector3 position{0}, velocity{0}; // in the emitter's space
    float size = 1;                   // of the longer side
    float angle = 0, spin = 0;        // degrees, and those in a second
    float life = 1, age = 0;          // seconds
};

// Sets particles free, by itself or one at a time, and moves them. A ParticleRenderer on the same object shows them in
// the world, a ParticleGraphic in the interface. Ranges are "least greatest".
//     <ParticleEmitter sprite="effects/drop" rate="0" life="0.4 0.6" speed="1 2" direction="90 40" gravity="0 -6 0"/>
class ParticleEmitter final : public Component
{
public:
    Sprite sprite;
    bool emission = true; // off: only what Emit sets free
    float rate = 10;      // a second
    int burst = 0;        // at once when it begins
    int limit = 1000;     // of those that it sets free by itself from Play to its end; loops: alive at once
    float duration = 1;   // seconds of emission
    bool loop = true;
    bool playOnEnable = true;
    bool destroyAtEnd = false; // the object goes when `stopped` is raised
    ParticleSpace space = ParticleSpace::World;

    Vector2 life{1, 1}, speed{1, 1}, size{0.2f, 0.2f}, spin{0, 0};
    Vector2 direction{90, 0}; // degrees in the x-y plane, and how far to both sides
    Vector2 area{0, 0};       // they begin somewhere in a rectangle of this size
    Vector3 gravity{0};
    float drag = 0; // share of the speed lost in a second
    Color color;
    Curve sizeOverLife = "0 1", alphaOverLife = "0 1, 0.7 1, 1 0"; // from 0 to 1
    // They fly there, whatever their way at first, and `arrived` reports each one.
    Ref<SceneObject> target;

    void Play();  // from the beginning; particles that still live go on
    void Pause(); // all stands still until the next Play
    void Stop();  // sets no more free; those that live go on to their end
    void Clear();
    void Restart() { Clear(), Play(); }
    // As it looks so many seconds after Play, always the same; then it is paused.
    void Seek(float seconds);
    // In the world, whatever the space.
    void Emit(Vector3 position, Vector3 velocity, float size);

    bool playing() const { return state != State::Stopped; }
    const std::vector<Particle>& particles() const { return alive; }
    Color ColorOf(const Particle& particle) const;
    float SizeOf(const Particle& particle) const;
    Matrix4 toWorld() const; // from the emitter's space

    AuthoredEvent<> stopped; // it has ended by itself or by Stop, and the last particle is gone
    AuthoredEvent<> arrived; // a particle has reached the target

    void Describe(Fields& fields) override;
    void OnEnable() override;
    void OnDisable() override;

private:
    enum class State
    {
        Stopped,
        Emitting,
        Ending // waits for the last particle
    };
    void Step();
    void Advance(float seconds); // sets free and moves
    void SetFree();
    void Move(Particle& particle, float seconds, const std::optional<Vector3>& aim) const;
    float Draw(Vector2 range);

    std::vector<Particle> alive;
    State state = State::Stopped;
    bool paused = false;
    float played = 0, due = 0;
    int freed = 0, arrivals = 0;
    std::minstd_rand random;
    Connection frames;
};

} // namespace engine
