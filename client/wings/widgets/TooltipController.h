#pragma once

#include "client/wings/widgets/TooltipManager.h"
#include "engine/ui/Pointer.h"

// Says what its element is for, as soon as the pointer rests on it.
class TooltipController : public engine::Component, public virtual engine::IPointerHover
{
public:
    void UpdateTooltip(std::string text);

    void Describe(engine::Fields& fields) override { fields(NAMED(tooltip)); }
    void OnPointerEnter(const engine::Pointer& pointer) override;
    void OnPointerExit(const engine::Pointer& pointer) override;
    void OnDisable() override;

private:
    engine::Routine HoverCheck();
    void Begin();
    void End();

    std::string tooltip;
    bool inFocus = false;
    engine::RoutineHandle mouseHoverCheck;
};
