#include "client/objects/sounds/SoundDelegationManager.h"

#include "client/core/text/StringManager.h"
#include "client/objects/people/HumanoidController.h"
#include "client/objects/registry/PlayerManager.h"

static constexpr double longestUnused = 60; // seconds

void SoundDelegationManager::OnStart()
{
    object().ForEach<engine::AudioSource>(
        engine::Inactive::Leave, [this](engine::AudioSource& source) { sources.emplace_back(&source); });
    Listen(Game::PlayerManager::Current().playerBornEvent, &SoundDelegationManager::Follow);
}

void SoundDelegationManager::Follow(HumanoidController& character, bool)
{
    Listen(character.actionSoundEvent, &SoundDelegationManager::PlayActionSound);
}

void SoundDelegationManager::PlayActionSound(IObject& target, uint32_t sound, float volume)
{
    PlaySoundClip(target.position(), getAudioClip(Data::StringManager::GetString(sound)), volume);
}

void SoundDelegationManager::PlaySoundClip(engine::Vector3 place, const engine::SoundClip& clip, float volume)
{
    if (!clip || sources.empty())
        return;
    engine::AudioSource& source = *sources[useNext];
    source.object().worldPosition(place);
    source.PlayOnce(clip, volume);
    useNext = (useNext + 1) % sources.size();
}

engine::SoundClip SoundDelegationManager::getAudioClip(const std::string& key)
{
    double now = clock().time();
    if (!audioCache.contains(key))
    {
        std::erase_if(audioCache, [&](auto& entry) { return now - entry.second.entryTime > longestUnused; });
        audioCache[key].clip = engine::SoundClip::Find(key);
    }
    audioCache[key].entryTime = now;
    return audioCache[key].clip;
}
