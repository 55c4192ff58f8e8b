/*
 * Turns the action sounds of characters into clips played at the place of the target. Each
 * character is listened to from its birth event on. The clip and the place are settled when the
 * action is told, but the sound waits for the blow. Sources are used in turn, and clips come
 * through a cache that sheds what was long unused.
 */
#include "client/objects/sounds/SoundDelegationManager.h"

#include "client/core/text/StringManager.h"
#include "client/objects/animation/RandomBetween.h"
#include "client/objects/people/HumanoidController.h"
#include "client/objects/registry/PlayerManager.h"
#include "engine/time/Tweens.h"

static constexpr double longestUnused = 60; // seconds

void SoundDelegationManager::OnStart()
{
    object().ForEach<engine::AudioSource>(
        engine::Inactive::Leave, [this](engine::AudioSource& source) { sources.emplace_back(&source); });
    Listen(Game::PlayerManager::Current().playerBornEvent, &SoundDelegationManager::Follow);
}

void SoundDelegationManager::Follow(HumanoidController& character, bool)
{
    // The reference to the character is kept in a listener of its own event, which it raises
    // itself.
    Listen(character.actionSoundEvent, [this, &character](IObject& target, uint32_t sound, float volume)
        { PlayActionSound(target.position(), sound, volume, character.secondsUntilBlow()); });
}

// By its name, or one of "chop_1", "chop_2" where there are several.
static std::string ChooseVariant(const std::string& name)
{
    std::vector<std::string> variants;
    // Counting ends at the first gap: with "chop_1", "chop_2" and "chop_4" only two variants are
    // found.
    while (engine::SoundClip::Exists(fmt::format("{}_{}", name, variants.size() + 1)))
        variants.push_back(fmt::format("{}_{}", name, variants.size() + 1));
    return variants.empty() ? name : OneOf(variants);
}

// The place is taken now: what is hit may be gone when the blow lands.
void SoundDelegationManager::PlayActionSound(engine::Vector3 place, uint32_t sound, float volume, double wait)
{
    engine::SoundClip clip = getAudioClip(ChooseVariant(Data::StringManager::GetString(sound)));
    if (wait <= 0)
        return PlaySoundClip(place, clip, volume);
    tweens().After(*this, wait, [=, this] { PlaySoundClip(place, clip, volume); });
}

void SoundDelegationManager::PlaySoundClip(engine::Vector3 place, const engine::SoundClip& clip, float volume)
{
    // Without sources there is also nothing to divide by below.
    if (!clip || sources.empty())
        return;
    engine::AudioSource& source = *sources[useNext];
    source.object().worldPosition(place);
    source.PlayOnce(clip, volume);
    // With three sources the order is 0, 1, 2, 0: the fourth sound moves the first source to its
    // own place.
    useNext = (useNext + 1) % sources.size();
}

engine::SoundClip SoundDelegationManager::getAudioClip(const std::string& key)
{
    double now = clock().time();
    if (!audioCache.contains(key))
    {
        // Old entries go only when a new key is asked for; a hit after 61 seconds still finds its
        // clip and renews it. Erasing comes before adding, since a new entry starts with the time
        // 0 and would count as old.
        std::erase_if(audioCache, [&](auto& entry) { return now - entry.second.entryTime > longestUnused; });
        audioCache[key].clip = engine::SoundClip::Find(key);
    }
    audioCache[key].entryTime = now;
    return audioCache[key].clip;
}
