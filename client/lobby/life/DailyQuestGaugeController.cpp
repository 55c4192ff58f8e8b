#include "client/lobby/life/DailyQuestGaugeController.h"

#include "client/core/text/CultureManager.h"

using engine::Ease;
using Tr = CultureManager::Tr;

void DailyQuestGaugeController::Describe(engine::Fields& fields)
{
    fields("before", before);
    fields("added", added);
    fields("valueText", valueText);
    fields("button", button);
    fields("sparks", sparks);
    fields("usualColor", usualColor);
    fields("finishColor", finishColor);
    fields("readyColor", readyColor);
}

void DailyQuestGaugeController::OnCreate() { Listen(button->clicked, &DailyQuestGaugeController::Claim); }

void DailyQuestGaugeController::Show(int newGoal, int valueBefore, int valueAdded, int spiritFragments)
{
    tweens().CancelOf(*this);
    sparks->Clear();
    sparks->Stop();
    state = State::Showing;
    goal = std::max(newGoal, 1);
    reward = spiritFragments;
    button->interactable(false);
    before->color(usualColor);
    before->fill(float(valueBefore) / float(goal));
    if (valueBefore >= goal)
        return SetClaimed();

    const int now = valueBefore + valueAdded;
    auto grown = [this, now]
    {
        if (now >= goal)
            BecomeReady();
    };
    if (valueAdded == 0)
    {
        ShowProgress(float(now));
        return grown();
    }
    growing();
    tweens().Move<float>(
        *this, float(valueBefore), float(now), 1, Ease::QuadOut, [this](float value) { ShowProgress(value); }, grown);
}

void DailyQuestGaugeController::ShowProgress(float value)
{
    added->fill(value / float(goal));
    valueText->text(fmt::format("{} / {}", std::min(int(std::nearbyint(value)), goal), goal));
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
            state = State::Ready;
            valueText->text(Tr::ui("Claim"));
            button->interactable(true);
        });
}

void DailyQuestGaugeController::Claim()
{
    if (state != State::Ready)
        return;
    state = State::Claiming;
    button->interactable(false);
    valueText->text("");
    sparks->rate = 20;
    sparks->limit = particlesPerSP * reward;
    sparks->duration = float(sparks->limit) / sparks->rate;
    sparks->Play();
    emitting();
    // The last ones are still on their way; the counter must not wait for them in vain.
    tweens().After(*this, sparks->duration + sparks->life.y, [this] { SetClaimed(), claimed(reward); });
}

void DailyQuestGaugeController::SetClaimed()
{
    state = State::Claimed;
    before->color(finishColor);
    before->fill(1);
    added->fill(0);
    valueText->text(Tr::ui("Completed"));
}
