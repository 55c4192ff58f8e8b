#pragma once

#include "engine/motion/Animator.h"
#include "engine/sound/AudioSource.h"
#include "engine/ui/Image.h"

// While something threatens the player's health, the heart is heard and the edge of the picture pulses red.
class DangerSigns : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;
    void OnFrame() override;
    void OnDisable() override;

    void Show(bool inDanger);
    void SetHealth(float value, float share) // of its maximum
    {
        health = value;
        healthShare = share;
    }

private:
    static constexpr float lowHealth = 30;

    engine::Routine Heartbeat();
    engine::Routine Beat(engine::SoundClip clip, float volume, double pause);
    void Pulse(float intensity, float redness);

    engine::Ref<engine::AudioSource> heart;
    engine::SoundClip slowBeat, fastBeat;
    engine::Ref<engine::Animator> healthBar; // jumps with each beat
    engine::Ref<engine::Image> vignette;

    bool danger = false;
    float health = 100, healthShare = 1;
    float intensity = 0; // of the vignette; 0: off
    float phase = 0;
    engine::RoutineHandle beating;
};
