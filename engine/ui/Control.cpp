/*
 * Turns permission, pointer flags and key selection into one ControlState and shows it on a
 * graphic. The event handlers change a flag at most and then call Refresh, which works out the
 * state afresh. OnEnable and OnDisable keep the list of active controls, so an override has to
 * call them.
 */
#include "engine/ui/Control.h"

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Ui.h"

namespace engine
{

static std::vector<Control*>& Active()
{
    static std::vector<Control*> controls;
    return controls;
}
const std::vector<Control*>& Control::All() { return Active(); }

void Control::Describe(Fields& fields)
{
    fields("interactable", usable);
    fields.Optional(NAMED(target));
    fields(NAMED(highlightedSprite, pressedSprite, selectedSprite, disabledSprite, highlightedColor, pressedColor,
        selectedColor, disabledColor));
}

void Control::interactable(bool value)
{
    usable = value;
    Refresh();
}

bool Control::CanBeUsed() const { return usable && activeAndEnabled() && CanvasGroup::Allows(object()); }

bool Control::ShowsSelection() const
{
    return Ui::exists() && Ui::Current().selectedByKeys() && Ui::Current().selected() == &object();
}

void Control::Refresh()
{
    // The first match wins: held and hovered shows Pressed, and lost permission outranks both. A
    // control that is itself switched off doesn't count as Disabled.
    ControlState state = activeAndEnabled() && !CanBeUsed() ? ControlState::Disabled
                         : isHeld                           ? ControlState::Pressed
                         : ShowsSelection()                 ? ControlState::Selected
                         : isHovered                        ? ControlState::Highlighted
                                                            : ControlState::Normal;
    Graphic* graphic = target ? target.get() : object().Get<Graphic>();
    // Only the notice at the end depends on a change. The look is applied each time, because
    // sprites, colours or the target may have been edited while the state stayed.
    bool changed = std::exchange(shownState, state) != state;
    if (graphic)
    {
        struct Look
        {
            const Sprite* sprite;
            Color color;
        };
        Sprite none;
        // Indexed by ControlState, so the order has to follow the enum.
        const std::array<Look, 5> looks{{{&none, Color::white}, {&highlightedSprite, highlightedColor},
            {&pressedSprite, pressedColor}, {&selectedSprite, selectedColor}, {&disabledSprite, disabledColor}}};
        const Look& look = looks[size_t(state)];
        auto* image = SceneObject::Cast<Image>(graphic);
        // Storing an empty sprite matters too: it takes away the one of the state before.
        if (image)
            image->stateSprite = *look.sprite;
        graphic->tint = image && *look.sprite ? Color::white : look.color; // a sprite of its own says enough
    }
    if (changed)
        OnStateChanged();
}

void Control::OnEnable()
{
    Active().push_back(this);
    Refresh();
}

void Control::OnDisable()
{
    std::erase(Active(), this);
    // Without this, a control switched off under the pointer could come back looking pressed.
    isHovered = isHeld = false;
    if (Ui::exists() && Ui::Current().selected() == &object())
        Ui::Current().Select(nullptr);
    Refresh();
}

void Control::OnPointerEnter(const Pointer& pointer)
{
    // Only the mouse highlights; any other pointer that enters clears the flag.
    isHovered = pointer.number == PointerEvent::mouse;
    Refresh();
}

void Control::OnPointerExit(const Pointer& pointer)
{
    isHovered = false;
    Refresh();
}

void Control::OnPointerDown(const Pointer& pointer)
{
    isHeld = pointer.button == PointerButton::Left && CanBeUsed();
    Refresh();
}

void Control::OnPointerUp(const Pointer& pointer)
{
    isHeld = false;
    Refresh();
}

} // namespace engine
