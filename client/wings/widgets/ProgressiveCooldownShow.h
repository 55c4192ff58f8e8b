/*
 * Ties a CooldownButton to a ProgressiveCooldown. A click reports a use with the present time, and
 * OnFrame carries the remaining wait to the button. The number of uses is written at the start,
 * after each click and when the cooldown reports a change.
 */
#pragma once

#include "client/objects/ProgressiveCooldown.h"
#include "client/wings/widgets/CooldownButton.h"

// Lets a button in the gallery rest the longer, the more often it was pressed lately.
class ProgressiveCooldownShow : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override
    {
        fields(NAMED(button, uses));
        fields("wait", waits);
    }
    void OnStart() override
    {
        cooldown.Init(std::vector<ProgressiveCooldown::Seconds>(waits.begin(), waits.end()));
        Listen(button->onClick(), [this] { Press(); });
        Listen(cooldown.onUsageTimesChanged, [this] { ShowUses(); });
        ShowUses();
    }
    void OnFrame() override
    {
        // The button is set only when the value differs, since each call writes its text and state
        // again.
        if (int left = cooldown.WaitTime(); left != button->Cooldown())
            button->Cooldown(left);
    }

private:
    struct TimeOfDay : ITimeProvider
    {
        Time Now() const override { return std::chrono::system_clock::now(); }
    };
    void Press()
    {
        // A click during the wait, which an override on the button would let through, isn't
        // counted as a use.
        if (cooldown.IsAvailable())
            cooldown.ResourceUsedAt(time.Now());
        ShowUses();
    }
    void ShowUses() { uses->text(fmt::format("Recent uses: {}", cooldown.Times().size())); }

    engine::Ref<CooldownButton> button;
    engine::Ref<engine::Text> uses;
    std::vector<int> waits; // seconds
    // Must stay above `cooldown`, which is constructed with it, as members are built in the order
    // of their declaration.
    TimeOfDay time;
    ProgressiveCooldown cooldown{time};
};
