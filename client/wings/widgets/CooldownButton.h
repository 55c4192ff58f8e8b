#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

// A button with the time on it until it can be pressed again. Its owner says how much is left.
class CooldownButton : public engine::Component
{
public:
    int Cooldown() const { return cooldown; }
    void Cooldown(int seconds)
    {
        cooldown = seconds;
        Apply();
    }
    bool OverrideCooldown() const { return overridden; } // by a developer, who needn't wait
    void OverrideCooldown(bool on)
    {
        overridden = on;
        Apply();
    }
    bool interactable() const { return button->interactable(); }
    engine::AuthoredEvent<>& onClick() const { return button->clicked; }

    void Describe(engine::Fields& fields) override { fields(NAMED(button, number)); }
    void OnCreate() override { Apply(); }

private:
    void Apply()
    {
        button->interactable(cooldown == 0 || overridden);
        number->text(fmt::format("{}:{:02}{}", cooldown / 60, cooldown % 60, overridden ? "\n(DEV)" : ""));
        number->object().active(cooldown != 0);
    }

    engine::Ref<engine::Button> button;
    engine::Ref<engine::Text> number;
    int cooldown = 0;
    bool overridden = false;
};
