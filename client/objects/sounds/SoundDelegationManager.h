#pragma once

#include "engine/scene/OneInScene.h"
#include "engine/sound/AudioSource.h"

class HumanoidController;

// Plays short sounds somewhere in the world, on the sources below its object in turn: what people do is heard where
// they do it. It also keeps the clips that were asked for lately.
class SoundDelegationManager : public engine::OneInScene<SoundDelegationManager>
{
public:
    void OnStart() override;

    engine::SoundClip getAudioClip(const std::string& key); // none for a key without a sound
    void PlaySoundClip(engine::Vector3 place, const engine::SoundClip& clip, float volume);

private:
    struct AudioCacheEntry
    {
        engine::SoundClip clip;
        double entryTime = 0; // when it was asked for last
    };

    void Follow(HumanoidController& character, bool isSelf);
    void PlayActionSound(engine::Vector3 place, uint32_t sound, float volume, double wait);

    std::vector<engine::Ref<engine::AudioSource>> sources;
    size_t useNext = 0;
    std::unordered_map<std::string, AudioCacheEntry> audioCache;
};
