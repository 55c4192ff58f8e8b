#pragma once

#include "engine/motion/Animator.h"
#include "engine/sound/AudioSource.h"
#include "engine/ui/Text.h"

// The counter of spirit fragments, into which rewards fly.
class SoulFragmentDepotTargetController : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override { fields(NAMED(amountText, animator, sound, hit)); }
    void Show(int soulPoints)
    {
        real = shown = promised = soulPoints;
        amountText->text(std::to_string(shown));
    }
    // A reward is on its way.
    void Expect(int soulPoints) { promised += soulPoints; }
    // It is paid. What has got lost on its way counts too.
    void Add(int soulPoints)
    {
        real += soulPoints;
        if (shown < real)
            amountText->text(std::to_string(shown = real));
    }
    void OnParticleArrived(int particlesPerSP)
    {
        animator->SetTrigger("play");
        sound->PlayOnce(hit, 0.5f);
        if (++hits % particlesPerSP == 0 && shown < promised) // stragglers have been counted by Add
            amountText->text(std::to_string(++shown));
    }

private:
    engine::Ref<engine::Text> amountText;
    engine::Ref<engine::Animator> animator;
    engine::Ref<engine::AudioSource> sound;
    engine::SoundClip hit;
    int64_t real = 0, shown = 0, promised = 0;
    int hits = 0;
};
