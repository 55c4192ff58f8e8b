/*
 * Finds the group of clips that bears the name passed by an event, and plays one of that group
 * through the audio source. Groups and source are both set through Describe.
 */
#pragma once

#include "client/objects/animation/RandomBetween.h"
#include "engine/sound/AudioSource.h"

// Plays one of several sounds by the name that they share: OnAnimEvent is for animations and buttons.
class AnimSoundEventHandler : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override
    {
        fields("sound", sounds);
        fields(NAMED(player));
        fields.Operation("OnAnimEvent", &AnimSoundEventHandler::OnAnimEvent);
    }
    void OnAnimEvent(const std::string& name)
    {
        // If two groups share a name, the first one in the list is used.
        auto pack = std::ranges::find(sounds, name, &SoundPack::name);
        // An unknown name is passed over in silence, and so is a group without clips, which would
        // leave OneOf nothing to choose from.
        if (pack != sounds.end() && !pack->variants.empty())
            player->PlayOnce(OneOf(pack->variants));
    }

private:
    struct SoundPack
    {
        std::string name;
        std::vector<engine::SoundClip> variants;
        void Describe(engine::Fields& fields)
        {
            fields(NAMED(name));
            fields("variant", variants);
        }
    };
    std::vector<SoundPack> sounds;
    engine::Ref<engine::AudioSource> player;
};
