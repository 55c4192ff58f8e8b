#include "client/interaction/menu/ActionButton.h"

#include "client/contracts/IThumbnails.h"
#include "engine/ui/Ui.h"

using namespace engine;

static const InputControl& RightMouseButton() { return *Ui::Current().input.FindControl("mouse/right"); }

void ActionButton::Describe(Fields& fields)
{
    Button::Describe(fields);
    fields("preview", preview);
    fields("icon", icon);
    fields("stackCount", stackCount);
    fields("countFrame", countFrame);
}

void ActionButton::SetPreview(uint32_t fullNameId, int count)
{
    auto show = [this](const Sprite& sprite)
    {
        preview->sprite(sprite);
        preview->object().active(bool(sprite));
    };
    show({});
    IThumbnails* thumbnails = IThumbnails::CurrentOrNone();
    picture = thumbnails && fullNameId ? thumbnails->Get(fullNameId, show) : Connection();
    countFrame->active(count != 1);
    stackCount->text(fmt::format("x{}", count));
}

void ActionButton::SetIcon(const Sprite& sprite)
{
    icon->sprite(sprite);
    icon->object().active(bool(sprite));
}

// --- Growing

void ActionButton::TurnOnHighlight()
{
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
    awaitsRelease = RightMouseButton().pressed();
}

void ActionButton::OnPointerExit(const Pointer& pointer)
{
    Button::OnPointerExit(pointer);
    TurnOffHighlight();
}

void ActionButton::OnFrame()
{
    if (awaitsRelease && RightMouseButton().releasedThisFrame())
        RunAction();
}

void ActionButton::OnDisable()
{
    Button::OnDisable();
    TurnOffHighlight();
}
