/*
 * Keeps a picture beside the mouse pointer: Show, Hide and forceMove store the wished state,
 * Refresh turns it into a sprite, and OnAfterFrame moves the picture while it is visible.
 */
#include "client/hud/menu/PointerBadge.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/Ui.h"

using Game::PlayerAction;

void PointerBadge::Describe(engine::Fields& fields) { fields(NAMED(icons, image)); }

void PointerBadge::Show(PlayerAction action)
{
    if (shown == action)
        return;
    shown = action;
    Refresh();
}

void PointerBadge::Hide()
{
    shown.reset();
    Refresh();
}

void PointerBadge::forceMove(bool on)
{
    if (std::exchange(onlyWalks, on) != on)
        Refresh();
}

void PointerBadge::Refresh()
{
    // While onlyWalks is set, Move replaces the stored action, but an empty shown still gives no
    // picture.
    const engine::Sprite sprite = !shown ? engine::Sprite() : icons->Of(onlyWalks ? PlayerAction::Move : *shown);
    image->sprite(sprite);
    image->object().active(bool(sprite));
}

void PointerBadge::OnAfterFrame()
{
    const engine::Input& input = engine::Ui::Current().input;
    if (image->object().active() && input.mousePresent)
        engine::Canvas::MoveTo(engine::Element::Of(*this), input.mousePosition());
}
