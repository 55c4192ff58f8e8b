#pragma once

#include "engine/scene/AuthoredEvent.h"
#include "engine/sound/AudioSource.h"

// Does something at certain moments of a sound, in seconds from its beginning.
class AudioSourceTrigger : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override
    {
        fields(NAMED(source));
        fields("time", triggerTimes);
        fields(NAMED(triggerEvent));
    }
    void OnFrame() override
    {
        const double now = source->time();
        for (float due : triggerTimes)
            if (before < due && due <= now)
                triggerEvent();
        before = now;
    }

private:
    engine::Ref<engine::AudioSource> source;
    std::vector<float> triggerTimes;
    engine::AuthoredEvent<> triggerEvent;
    double before = 0; // where the sound was in the last frame
};
