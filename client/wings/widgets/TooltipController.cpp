/*
 * Shows a tooltip once the pointer rests on the element, and hides it when the pointer leaves or
 * the component is disabled. Begin starts the waiting routine, and End stops it and hides the box.
 */
#include "client/wings/widgets/TooltipController.h"

#include "engine/ui/Ui.h"

void TooltipController::UpdateTooltip(std::string text)
{
    tooltip = std::move(text);
    if (!inFocus)
        return;
    End();
    Begin();
}

void TooltipController::OnPointerEnter(const engine::Pointer&)
{
    inFocus = true;
    Begin();
}

void TooltipController::OnPointerExit(const engine::Pointer&) { OnDisable(); }

void TooltipController::OnDisable()
{
    // Only the first call after an enter hides the box, which is shared and may by now belong to
    // another element.
    if (std::exchange(inFocus, false))
        End();
}

void TooltipController::Begin()
{
    if (!tooltip.empty())
        mouseHoverCheck = Start(HoverCheck());
}

void TooltipController::End()
{
    mouseHoverCheck.Stop();
    TooltipManager::Hide();
}

engine::Routine TooltipController::HoverCheck()
{
    const engine::Input& input = engine::Ui::Current().input;
    // The start value is no usual position, so at least one wait of 0.1 seconds passes before two
    // equal positions end the loop.
    for (engine::Vector2 before{-1, -1}; before != input.pointerPosition();)
    {
        before = input.pointerPosition();
        co_await engine::Seconds(0.1);
    }
    TooltipManager::Show(tooltip);
}
