#pragma once

#include "engine/motion/ParticleEmitter.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

// How far a quest is. What this life has added grows before the player's eyes; when the goal is reached the bar glows
// and can be clicked: then the reward flies to the counter, three sparks for each spirit fragment.
class DailyQuestGaugeController : public engine::Component
{
public:
    static constexpr int particlesPerSP = 3;

    engine::Event<> growing, becomingReady, emitting; // for sounds
    engine::Event<> claimAsked;                       // by a click; whoever hears it claims
    engine::Event<int> claimed;                       // the spirit fragments

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;

    bool Show(int goal, int before, int added); // whether there will be something to claim
    void Claim(int spiritFragments);
    bool isReadyToClaim() const { return state == State::Ready; }
    bool isClaimed() const { return state == State::Claimed; }

    engine::Ref<engine::ParticleEmitter> sparks; // whoever has the counter says where they fly

private:
    enum class State
    {
        Showing,
        Ready,
        Claiming,
        Claimed
    };
    void ShowProgress(float value);
    void BecomeReady();
    void ShowReady(bool ready);
    void SetClaimed();

    engine::Ref<engine::Image> before, added; // fills, one over the other
    engine::Ref<engine::Text> valueText;
    engine::Ref<engine::Button> button;
    engine::Ref<engine::SceneObject> glow; // calls for the click
    engine::Color usualColor{0.97f, 0.77f, 0.28f, 1}, finishColor{0.53f, 0.71f, 0.3f, 1},
        readyColor{1, 0.93f, 0.55f, 1}, readyTextColor{0.29f, 0.18f, 0.13f, 1}, textColor;

    State state = State::Showing;
    int goal = 1;
};
