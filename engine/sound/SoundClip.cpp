/*
 * Finds sounds by name and shares one Data among the clips of a name while somebody holds it. Load
 * decodes the file to learn its length and drops the samples again; chunk() decodes it anew when
 * first asked and keeps the samples until the last holder goes. Decoding converts to the format of
 * the open device, so a mixer has to exist before a sound can be loaded.
 */
#include "engine/sound/SoundClip.h"

#include "engine/base/Log.h"
#include "engine/content/Resources.h"
#include "engine/sound/Mixer.h"

#include <SDL_mixer.h>

namespace engine
{

SoundClip::Data::~Data() { Mix_FreeChunk(samples); }

Mix_Chunk* SoundClip::chunk() const
{
    if (!data->samples)
    {
        data->samples = Mix_LoadWAV(data->file.c_str());
        // It was converted in place, in several times the room that it needs now.
        if (data->samples && data->samples->allocated)
            if (void* fitting = SDL_realloc(data->samples->abuf, data->samples->alen))
                data->samples->abuf = static_cast<Uint8*>(fitting);
    }
    return data->samples;
}

SoundClip SoundClip::Find(std::string_view name)
{
    // Weak entries keep no sound alive; an expired one is loaded again and replaced.
    static std::map<std::string, std::weak_ptr<const Data>, std::less<>> loaded;
    SoundClip clip;
    if (auto known = loaded.find(name); known != loaded.end())
        clip.data = known->second.lock();
    if (!clip.data && (clip.data = Load(name)))
        loaded[clip.data->name] = clip.data;
    return clip;
}

static const std::filesystem::path* FileOf(std::string_view name)
{
    return Resources::Current().Find(fmt::format("sounds/{}", name));
}

bool SoundClip::Exists(std::string_view name) { return FileOf(name) != nullptr; }

std::shared_ptr<const SoundClip::Data> SoundClip::Load(std::string_view name)
{
    const std::filesystem::path* file = FileOf(name);
    if (!file || !Mixer::Exists())
        return nullptr;
    auto data = std::make_shared<Data>();
    data->name = name;
    data->file = *file;
    std::unique_ptr<Mix_Chunk, void (*)(Mix_Chunk*)> samples(Mix_LoadWAV(file->c_str()), Mix_FreeChunk);
    if (!samples || samples->alen == 0)
    {
        Log::Error("The sound '{}' can't be read: {}", name, Mix_GetError());
        return nullptr;
    }
    int rate, channels;
    uint16_t format;
    Mix_QuerySpec(&rate, &format, &channels);
    // Bytes divided by bytes per second: at 32000 Hz, 2 channels and 16 bits that is 128000, so
    // 256000 bytes last 2 s.
    data->seconds = double(samples->alen) / (rate * channels * (SDL_AUDIO_BITSIZE(format) / 8));
    return data;
}

} // namespace engine
