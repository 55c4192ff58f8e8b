#pragma once

#include "engine/scene/Runtime.h"
#include "engine/sound/SoundClip.h"

namespace engine
{

class AudioListener;
class AudioSource;

// The volumes that the player sets. Every source belongs to one of the last two; the first holds for all.
enum class SoundGroup
{
    Master,
    Ambient,
    Sounds
};

// Brings what the sources play to the ears of the listener. One exists at a time. Without a sound device all goes
// on as if there were one: sources play and end by the clock.
class Mixer
{
public:
    explicit Mixer(Runtime& runtime);
    ~Mixer();
    Mixer(const Mixer&) = delete;
    static Mixer& Current();
    static bool Exists();

    // In decibels: 0 leaves the sounds as they are, minus infinity is silence.
    float volume(SoundGroup group) const { return decibels[size_t(group)]; }
    void volume(SoundGroup group, float value) { decibels[size_t(group)] = value; }

    // Where sounds are heard: at the listener switched on last. When there is none, the place of the last one stays.
    Vector3 ears() const { return earsAt; }

    int playing() const { return int(voices.size()); }
    // How loud the newest sound of a source reaches the left and right ear, from 0 to 1.
    Vector2 Loudness(const AudioSource& source) const;

private:
    friend class AudioListener;
    friend class AudioSource;

    struct Voice
    {
        int channel;
        Ref<AudioSource> source;
        SoundClip clip;
        float volume; // of its own, besides that of the source
        bool loops, once;
        double start;
    };
    void Play(AudioSource& source, const SoundClip& clip, float volume, bool loops, bool once);
    void Stop(const AudioSource& source);     // all of its voices
    void StopMain(const AudioSource& source); // leaves those played once
    bool PlaysOnce(const AudioSource& source) const;

    void Step();
    void Place(const Voice& voice) const;
    Vector2 Loudness(const Voice& voice) const;
    template <typename Test>
    void StopIf(Test test);

    Clock& clock;
    std::array<float, 3> decibels{};
    std::vector<AudioListener*> listeners;
    Vector3 earsAt{0};
    std::vector<Voice> voices;
    Connection frames;
    bool open = false;
};

} // namespace engine
