#include "engine/sound/Mixer.h"

#include "engine/base/Log.h"
#include "engine/sound/AudioListener.h"
#include "engine/sound/AudioSource.h"

#include <SDL.h>
#include <SDL_mixer.h>

namespace engine
{

static constexpr int channels = 64;
static constexpr double tail = 0.2; // the device is a little behind the clock

static Mixer* current = nullptr;
Mixer& Mixer::Current() { return *current; }
bool Mixer::Exists() { return current != nullptr; }

static bool OpenDevice()
{
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0)
        return false;
    // Asked for a device that isn't there, the system's own library writes a page of complaints.
    if (SDL_GetNumAudioDevices(0) == 0)
        SDL_SetError("none is connected");
    // As the sounds are recorded: others would be stretched while loading, and take three times the memory.
    else if (Mix_OpenAudio(32000, AUDIO_S16SYS, 2, 1024) == 0)
        return true;
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    return false;
}

Mixer::Mixer(Runtime& runtime) : clock(runtime.timeline.clock)
{
    if (current)
        throw std::logic_error("There is a mixer already");
    open = OpenDevice();
    if (!open)
    {
        Log::Information("No sound device: {}", SDL_GetError());
        SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, "dummy", SDL_HINT_OVERRIDE);
        open = OpenDevice(); // decodes and counts, and nobody hears it
    }
    if (!open)
        return;
    Mix_AllocateChannels(channels);
    frames = runtime.layout.Add([this] { Step(); }); // whoever moves has moved by then
    current = this;
}

Mixer::~Mixer()
{
    if (!open)
        return;
    StopIf([](const Voice&) { return true; });
    current = nullptr;
    Mix_CloseAudio();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void Mixer::Play(AudioSource& source, const SoundClip& clip, float volume, bool loops, bool once)
{
    int channel = Mix_GroupAvailable(-1);
    if (channel < 0)
        return; // 64 at once are a noise in which one more isn't missed
    // The sound that had the channel is over for the device, if not yet for the clock.
    std::erase_if(voices, [&](const Voice& voice) { return voice.channel == channel; });

    Mix_Volume(channel, 0); // until it has its place
    if (Mix_PlayChannel(channel, clip.chunk(), loops ? -1 : 0) < 0)
        return;
    voices.push_back({channel, &source, clip, volume, loops, once, clock.unscaledTime()});
    Place(voices.back());
    Mix_Volume(channel, MIX_MAX_VOLUME);
}

template <typename Test>
void Mixer::StopIf(Test test)
{
    std::erase_if(voices,
        [&](const Voice& voice)
        {
            if (!test(voice))
                return false;
            Mix_HaltChannel(voice.channel);
            return true;
        });
}

void Mixer::Stop(const AudioSource& source)
{
    StopIf([&](const Voice& voice) { return voice.source == &source; });
}

void Mixer::StopMain(const AudioSource& source)
{
    StopIf([&](const Voice& voice) { return voice.source == &source && !voice.once; });
}

bool Mixer::PlaysOnce(const AudioSource& source) const
{
    return std::any_of(voices.begin(), voices.end(),
        [&](const Voice& voice)
        { return voice.once && voice.source == &source && clock.unscaledTime() < voice.start + voice.clip.seconds(); });
}

void Mixer::Step()
{
    if (!listeners.empty())
        earsAt = listeners.back()->object().worldPosition();
    StopIf(
        [&](const Voice& voice) {
            return !voice.source || (!voice.loops && clock.unscaledTime() >= voice.start + voice.clip.seconds() + tail);
        });
    for (const Voice& voice : voices)
        Place(voice);
}

// --- What arrives at the ears

static float ToFactor(float decibels) { return std::pow(10.0f, decibels / 20); }

Vector2 Mixer::Loudness(const Voice& voice) const
{
    const AudioSource& source = *voice.source;
    float loudness = voice.volume * source.volume * ToFactor(volume(SoundGroup::Master)) *
                     (source.group == SoundGroup::Master ? 1 : ToFactor(volume(source.group)));

    Vector3 way = source.object().worldPosition() - earsAt;
    float distance = glm::length(way), least = std::max(source.minDistance, 0.001f);
    float nearness =
        std::clamp((source.maxDistance - distance) / std::max(source.maxDistance - least, 0.001f), 0.f, 1.f);
    loudness *= 1 + source.spatialBlend * (nearness * nearness - 1);

    // East is right. What is very near is in both ears, and nothing is in one ear alone.
    float side = 0.7f * source.spatialBlend * way.x / std::max(distance, 2 * least);
    return glm::clamp(loudness * Vector2(std::min(1.f, 1 - side), std::min(1.f, 1 + side)), 0.f, 1.f);
}

Vector2 Mixer::Loudness(const AudioSource& source) const
{
    auto voice = std::find_if(voices.rbegin(), voices.rend(), [&](auto& voice) { return voice.source == &source; });
    return voice == voices.rend() ? Vector2(0) : Loudness(*voice);
}

void Mixer::Place(const Voice& voice) const
{
    Vector2 loudness = Loudness(voice);
    Mix_SetPanning(voice.channel, uint8_t(std::lround(loudness.x * 255)), uint8_t(std::lround(loudness.y * 255)));
}

} // namespace engine
