#include "client/wings/widgets/TooltipManager.h"

#include "engine/draw/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Ui.h"

void TooltipManager::Show(const std::string& content)
{
    if (!current)
        return;
    current->tooltip->SetContent(content);
    current->tooltip->object().active(true);
}

void TooltipManager::Hide()
{
    if (current)
        current->tooltip->object().active(false);
}

// It stands above the pointer, and moves over to its left side on the way to the right edge, so that it always fits.
void TooltipManager::OnAfterFrame()
{
    if (!tooltip->object().active())
        return;
    const engine::Vector2 pointer = engine::Ui::Current().input.pointerPosition();
    auto& box = engine::Element::Of(*tooltip);
    box.pivot({pointer.x / float(engine::Screen::size().x), 0.01f});
    engine::Canvas::MoveTo(box, pointer);
}
