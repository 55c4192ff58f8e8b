/*
 * Fills a quest's gauge and lets its reward be claimed. Show starts over from any state; if the
 * added value reaches the goal, the gauge grows, becomes Ready and enables the button. A click
 * only raises claimAsked; it is Claim that lets the sparks fly, after which the gauge is Claimed
 * and claimed reports the reward.
 */
#include "client/lobby/life/DailyQuestGaugeController.h"

#include "client/core/text/CultureManager.h"

using engine::Ease;
using Tr = CultureManager::Tr;

void DailyQuestGaugeController::Describe(engine::Fields& fields)
{
    fields(NAMED(before, added, valueText, button, sparks, glow, readyTextColor, usualColor, finishColor, readyColor));
}

void DailyQuestGaugeController::OnCreate()
{
    // Kept so that ShowReady can bring back the usual colour after the ready one.
    textColor = valueText->color();
    Listen(button->clicked,
        [this]
        {
            if (isReadyToClaim())
                claimAsked();
        });
}

void DailyQuestGaugeController::ShowReady(bool ready)
{
    glow->active(ready);
    button->interactable(ready);
    valueText->color(ready ? readyTextColor : textColor);
}

bool DailyQuestGaugeController::Show(int newGoal, int valueBefore, int valueAdded)
{
    // Callbacks of an earlier run could otherwise still change the state of the new one.
    tweens().CancelOf(*this);
    sparks->Clear();
    sparks->Stop();
    state = State::Showing;
    // At least 1, because the fills divide by it.
    goal = std::max(newGoal, 1);
    ShowReady(false);
    before->color(usualColor);
    before->fill(float(valueBefore) / float(goal));
    // Reached before this life's gain, so there is nothing left to claim.
    if (valueBefore >= goal)
    {
        SetClaimed();
        return false;
    }
    if (valueAdded == 0)
    {
        ShowProgress(float(valueBefore));
        return false;
    }
    // With goal 10, 7 before and 5 added, now is 12 and the result is true at once, while the
    // gauge is still growing. The text stops at 10 / 10.
    const int64_t now = int64_t(valueBefore) + valueAdded;
    const bool reached = now >= goal;
    growing();
    tweens().Move<float>(
        *this, float(valueBefore), float(now), 1, Ease::QuadOut, [this](float value) { ShowProgress(value); },
        [this, reached]
        {
            if (reached)
                BecomeReady();
        });
    return reached;
}

void DailyQuestGaugeController::ShowProgress(float value)
{
    added->fill(value / float(goal));
    valueText->text(fmt::format("{} / {}", std::min(int64_t(std::nearbyint(value)), int64_t(goal)), goal));
}

static engine::Color Between(engine::Color from, engine::Color to, float share)
{
    auto mix = [share](float a, float b) { return a + (b - a) * share; };
    return {mix(from.r, to.r), mix(from.g, to.g), mix(from.b, to.b), mix(from.a, to.a)};
}

void DailyQuestGaugeController::BecomeReady()
{
    becomingReady();
    tweens().Move<float>(
        *this, 0, 1, 0.5, Ease::QuadOut,
        [this](float share)
        {
            before->fill(1);
            before->color(Between(usualColor, readyColor, share));
        },
        [this]
        {
            // Ready comes only once the colour has changed; until then Claim does nothing.
            state = State::Ready;
            valueText->text(Tr::ui("Claim"));
            ShowReady(true);
        });
}

void DailyQuestGaugeController::Claim(int reward)
{
    if (state != State::Ready)
        return;
    state = State::Claiming;
    ShowReady(false);
    valueText->text("");
    constexpr int most = 100; // fragments that fly; the counter adds the others at the end
    constexpr float usualRate = 20, longest = 3;
    // A limit of 40 plays for 2 at rate 20. A limit of 120 would take 6, so it is cut to 3 and the
    // rate rises to 40. The clamp affects the sparks alone: claimed still gets the full reward.
    sparks->limit = particlesPerSP * std::clamp(reward, 0, most);
    sparks->duration = std::min(float(sparks->limit) / usualRate, longest);
    sparks->rate = std::max(usualRate, float(sparks->limit) / longest);
    sparks->Play();
    emitting();
    // The last ones are still on their way; the counter must not wait for them in vain.
    tweens().After(*this, sparks->duration + sparks->life.y, [this, reward] { SetClaimed(), claimed(reward); });
}

void DailyQuestGaugeController::SetClaimed()
{
    // Set before claimed is raised, so listeners find the gauge finished.
    state = State::Claimed;
    before->color(finishColor);
    before->fill(1);
    added->fill(0);
    valueText->text(Tr::ui("Completed"));
}
