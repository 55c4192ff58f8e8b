#pragma once

#include "engine/sound/AudioSource.h"
#include "engine/ui/Image.h"

// A slip of paper that slides in when one gets hungry, stays while one starves, and tells shortly when one is full.
class HungerSlipController : public engine::Component
{
public:
    enum EState
    {
        Full,
        Normal,
        Hungery,
        Starving
    };

    void Describe(engine::Fields& fields) override;
    void OnCreate() override { slipImage->object().active(false); }
    void OnFrame() override;

    void Display(int foodStore, int foodCapacity, int delta); // delta: what was eaten

private:
    void Ask(EState state);
    void SwitchTo(EState state);
    void Slide(float from, float to, std::function<void()> done = {});

    engine::Ref<engine::Image> slipImage;
    engine::Sprite fullSprite, hungerySprite, starveSprite;
    engine::Ref<engine::AudioSource> hungerSound;

    EState currentState = Normal, nextState = Normal;
    double startTime = 0; // of the current state
    bool sliding = false; // the slip of the state before leaves
};
