#pragma once

#include "engine/scene/Component.h"
#include "engine/sound/SoundClip.h"

// Sounds that serve the same end, like steps on dry ground; one of them is played at a time. An object can have
// several such sets, told apart by their usage.
class SoundUsageData : public engine::Component
{
public:
    struct Variant
    {
        engine::SoundClip clip;
        float volume = 1;
        void Describe(engine::Fields& fields) { fields(NAMED(clip, volume)); }
    };
    std::string usage;
    std::vector<Variant> variants;

    void Describe(engine::Fields& fields) override
    {
        fields(NAMED(usage));
        fields("variant", variants);
    }
};
