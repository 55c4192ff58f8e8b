/*
 * Keeps each source's record of its main clip (when it started, which clip it was, whether it
 * loops) beside the voices that the mixer holds, so the clock and not the device tells whether it
 * plays and how far it has come. Play and Stop change both sides together, while sounds played
 * once are known to the mixer alone. Listeners enter and leave the mixer's list here too.
 */
#include "engine/sound/AudioSource.h"

#include "engine/sound/AudioListener.h"

namespace engine
{

void AudioSource::Describe(Fields& fields)
{
    fields(NAMED(clip, volume, loop, playOnEnable, group, spatialBlend, minDistance, maxDistance));
    fields.Operation("Play", &AudioSource::Play);
    fields.Operation("Stop", &AudioSource::Stop);
    fields.Operation("PlaySound", &AudioSource::PlaySound);
}

void AudioSource::OnEnable()
{
    if (playOnEnable)
        Play();
}

void AudioSource::OnDisable() { Stop(); }

void AudioSource::Play()
{
    if (!Mixer::Exists() || !activeAndEnabled())
        return;
    // This comes before the check for a clip, so playing with none set still ends the former one.
    Mixer::Current().StopMain(*this);
    start.reset();
    if (!clip)
        return;
    start = clock().unscaledTime();
    started = clip;
    startedLoop = loop;
    Mixer::Current().Play(*this, clip, 1, loop, false);
}

void AudioSource::Stop()
{
    start.reset();
    started = {};
    if (Mixer::Exists())
        Mixer::Current().Stop(*this);
}

void AudioSource::PlayOnce(const SoundClip& sound, float volume)
{
    if (sound && Mixer::Exists() && activeAndEnabled())
        Mixer::Current().Play(*this, sound, volume, false, true);
}

bool AudioSource::clipPlays() const
{
    // A clip of 2 s started at 10 plays until 12, a looping one until it is stopped.
    return start && (startedLoop || clock().unscaledTime() < *start + started.seconds());
}

bool AudioSource::playing() const { return clipPlays() || (Mixer::Exists() && Mixer::Current().PlaysOnce(*this)); }

double AudioSource::time() const
{
    // Looping, the same clip is at 5 mod 2 = 1 s when the clock shows 15.
    return clipPlays() ? std::fmod(clock().unscaledTime() - *start, started.seconds()) : 0;
}

void AudioListener::OnEnable()
{
    if (Mixer::Exists())
        Mixer::Current().listeners.push_back(this);
}

void AudioListener::OnDisable()
{
    if (Mixer::Exists())
        std::erase(Mixer::Current().listeners, this);
}

} // namespace engine
