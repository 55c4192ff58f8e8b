#pragma once

#include "client/wings/widgets/Tooltip.h"

// Keeps the one tooltip that is shown at the pointer. It covers the screen.
class TooltipManager : public engine::Component
{
public:
    // Nothing happens where there is no manager.
    static void Show(const std::string& content);
    static void Hide();

    void Describe(engine::Fields& fields) override { fields(NAMED(tooltip)); }
    void OnCreate() override { tooltip->object().active(false); }
    void OnEnable() override { current = this; }
    void OnDisable() override { current = nullptr; }
    void OnAfterFrame() override;

private:
    static inline engine::Ref<TooltipManager> current;
    engine::Ref<Tooltip> tooltip;
};
