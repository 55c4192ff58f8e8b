#pragma once

#include "engine/sound/Mixer.h"

namespace engine
{

// Plays sounds at the place of its object: one clip that can loop, and any number of short ones over each other.
// All of them end when the source is switched off.
class AudioSource final : public Component
{
public:
    SoundClip clip;
    float volume = 1;
    bool loop = false;
    bool playOnEnable = false;
    SoundGroup group = SoundGroup::Sounds;
    // 0 is heard everywhere alike, 1 fades from the least to the greatest distance.
    float spatialBlend = 0;
    float minDistance = 1, maxDistance = 10;

    void Play(); // the clip, from its start
    void Stop();
    void PlayOnce(const SoundClip& clip, float volume = 1); // over whatever plays
    void PlaySound(const std::string& name) { PlayOnce(SoundClip::Find(name)); }

    bool playing() const; // the clip, or any played once
    double time() const;  // seconds into the clip; 0 when it doesn't play

    void Describe(Fields& fields) override;
    void OnEnable() override;
    void OnDisable() override;

private:
    std::optional<double> start; // of the clip
    SoundClip started;           // the clip may be exchanged while it plays
    bool startedLoop = false;
    bool clipPlays() const;
};

} // namespace engine
