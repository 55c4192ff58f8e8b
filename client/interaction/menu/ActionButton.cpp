/*
 * Shows a thing's picture, count and icon on a button, and turns hovering, dragging and letting go
 * of the right mouse button into growth and clicks. Pictures may arrive later through a callback,
 * so a new one first cuts off the request before it. Each way of leaving the button goes through
 * TurnOffHighlight, which resets size and waiting together.
 */
#include "client/interaction/menu/ActionButton.h"

#include "client/contracts/IThumbnails.h"
#include "engine/ui/Ui.h"

using namespace engine;

static const InputControl& Mouse(std::string_view control)
{
    return *Ui::Current().input.FindControl("mouse/" + std::string(control));
}

void ActionButton::Describe(Fields& fields)
{
    Button::Describe(fields);
    fields(NAMED(preview, icon, stackCount, countFrame));
}

void ActionButton::SetPreview(uint32_t fullNameId, int count)
{
    // Hides the old picture and drops its pending request, which could otherwise arrive late and
    // cover the new one.
    SetPicture({});
    if (IThumbnails* thumbnails = IThumbnails::CurrentOrNone(); thumbnails && fullNameId)
        picture = thumbnails->Get(fullNameId, *this, [this](const Sprite& sprite) { ShowPicture(sprite); });
    // A count of 1 goes without a frame; 3 shows "x3".
    countFrame->active(count != 1);
    stackCount->text(fmt::format("x{}", count));
}

void ActionButton::SetPicture(const Sprite& sprite)
{
    picture.Disconnect();
    ShowPicture(sprite);
}

void ActionButton::ShowPicture(const Sprite& sprite)
{
    preview->sprite(sprite);
    preview->object().active(bool(sprite));
}

void ActionButton::SetIcon(const Sprite& sprite)
{
    icon->sprite(sprite);
    icon->object().active(bool(sprite));
}

// --- Growing

void ActionButton::TurnOnHighlight()
{
    // The order matters: an unusable button must not be marked large. When it is large already,
    // the running growth isn't started again.
    if (!CanBeUsed() || std::exchange(isLarge, true))
        return;
    scaling = tweens().Move<float>(*this, 1, 1.2f, 0.1, Ease::CubicIn,
        [this](float scale) {
            object().scale({scale, scale, 1});
        });
}

void ActionButton::TurnOffHighlight()
{
    isLarge = awaitsRelease = false;
    // A growth still running would go on setting the scale after the reset below.
    tweens().Cancel(std::exchange(scaling, 0));
    object().scale(Vector3(1));
}

void ActionButton::RunAction()
{
    Click();
    TurnOffHighlight();
}

void ActionButton::OnPointerEnter(const Pointer& pointer)
{
    Button::OnPointerEnter(pointer);
    if (pointer.number != PointerEvent::mouse)
        return;
    TurnOnHighlight();
    // A button that has just appeared under a resting pointer isn't meant by the press that opened the menu.
    awaitsRelease = Mouse("right").pressed() && Mouse("delta").Value<Vector2>() != Vector2(0);
}

void ActionButton::OnPointerExit(const Pointer& pointer)
{
    Button::OnPointerExit(pointer);
    TurnOffHighlight();
}

void ActionButton::OnFrame()
{
    if (awaitsRelease && Mouse("right").releasedThisFrame())
        RunAction();
}

void ActionButton::OnDisable()
{
    Button::OnDisable();
    TurnOffHighlight();
}
