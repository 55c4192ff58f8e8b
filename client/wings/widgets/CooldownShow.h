/*
 * Counts a CooldownButton down from `rest` to 0 after each click, one step a second, while a
 * toggle can override the wait. With the override on, clicks can come during a countdown, and each
 * starts a routine of its own.
 */
#pragma once

#include "client/wings/widgets/CooldownButton.h"
#include "engine/ui/Toggle.h"

// Lets a button in the gallery rest for a while after each click.
class CooldownShow : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override { fields(NAMED(button, developer, rest)); }
    void OnStart() override
    {
        Listen(button->onClick(), [this] { Start(Rest()); });
        Listen(developer->changed, [this](bool on) { button->OverrideCooldown(on); });
    }

private:
    engine::Routine Rest()
    {
        const int run = ++latest;
        // A newer click raises `latest`, so the older routine ends at its next step and two never
        // write to the button in turn. The 0 is included, as it frees the button.
        for (int left = rest; left >= 0 && run == latest; left--)
        {
            button->Cooldown(left);
            co_await engine::Seconds(1);
        }
    }

    engine::Ref<CooldownButton> button;
    engine::Ref<engine::Toggle> developer;
    int rest = 65; // seconds
    int latest = 0;
};
