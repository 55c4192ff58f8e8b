/*
 * Paints a button from the theme, remembers the result as its resting look, and lays highlight and
 * pressed colours over it. Theming runs through the panel base first, then icon and label, and
 * KeepDefaultColors reads the colours back from the parts. Hover, selection and presses paint
 * directly on the parts, and SetDefaultColors returns them to the remembered look. Pointer clicks
 * and key submits both end in Click.
 */
#include "client/kit/theme/SkinnableButton.h"

void SkinnableButton::Describe(engine::Fields& fields)
{
    SkinnablePanelBase::Describe(fields);
    fields(NAMED(onClick, onDoubleClick));
    fields.Optional(NAMED(buttonIcon, buttonLabel));
    fields(NAMED(overrideBackgroundColor, backgroundOverrideColor, overrideIconColor, iconOverrideColor, buttonType));
    fields.Operation("Click", &SkinnableButton::Click);
}

engine::Color SkinnableButton::OnBackgroundColor(const ThemeData& theme) const
{
    // The panel mode, which decides the base's colour, has no say for buttons.
    return overrideBackgroundColor ? backgroundOverrideColor : theme.colors.buttonDefault;
}

engine::Sprite SkinnableButton::OnBackgroundImage(const ThemeData& theme) const
{
    // Other button types get the thin fill from the base, since BorderType is Thin.
    return buttonType == ThemeData::FloatingButton ? theme.floatingButtonShape
                                                   : SkinnablePanelBase::OnBackgroundImage(theme);
}

void SkinnableButton::OnSkinComponent(const ThemeData& theme)
{
    SkinnablePanelBase::OnSkinComponent(theme);
    if (buttonIcon)
        buttonIcon->color(overrideIconColor ? iconOverrideColor : theme.colors.textDefault);
    if (buttonLabel)
        theme.SkinText(*buttonLabel);
    // Must come after all painting and before AddHighlight: otherwise old colours, or the
    // highlight itself, would be kept as the resting look.
    KeepDefaultColors();
    highlightColor = theme.colors.borderHighlighted;
    pressedColor = theme.colors.buttonPressed;
    // The painting above has covered the highlight of a button that is hovered or selected, so it
    // is laid on again with the new colour.
    if (highlighted)
        AddHighlight();
}

void SkinnableButton::KeepDefaultColors()
{
    // White only stands in for a missing part; Paint skips such a part, so it is never seen.
    auto colorOf = [](const engine::Graphic* part) { return part ? part->color() : engine::Color::white; };
    defaultBackgroundColor = colorOf(background.get());
    defaultBorderColor = colorOf(border.get());
    defaultIconColor = colorOf(buttonIcon.get());
    defaultTextColor = colorOf(buttonLabel.get());
}

// Without a theme it stays as its template has painted it.
void SkinnableButton::OnCreate()
{
    KeepDefaultColors();
    highlightColor = defaultBorderColor;
    pressedColor = defaultBackgroundColor;
}

void SkinnableButton::OnDisable()
{
    // Also clears the flag, or a button hidden while highlighted would be highlighted again by the
    // next theming.
    SetDefaultColors();
    SkinnableComponent::OnDisable();
}

static void Paint(engine::Graphic* part, const engine::Color& color)
{
    if (part)
        part->color(color);
}

void SkinnableButton::AddHighlight()
{
    highlighted = true;
    Paint(border.get(), highlightColor);
    Paint(buttonIcon.get(), highlightColor);
    Paint(buttonLabel.get(), highlightColor);
}

void SkinnableButton::SetDefaultColors()
{
    highlighted = false;
    Paint(background.get(), defaultBackgroundColor);
    Paint(border.get(), defaultBorderColor);
    Paint(buttonIcon.get(), defaultIconColor);
    Paint(buttonLabel.get(), defaultTextColor);
}

void SkinnableButton::OnPointerDown(const engine::Pointer& pointer)
{
    // The pressed colour stays after the release, until the click, the pointer's leaving or a
    // deselection restores the background.
    if (pointer.button == engine::PointerButton::Left)
        Paint(background.get(), pressedColor);
}

void SkinnableButton::OnPointerClick(const engine::Pointer& pointer)
{
    if (pointer.button == engine::PointerButton::Left)
        Click();
}

void SkinnableButton::Click()
{
    // Asked here too, so that a direct call is refused like a pointer or a key when the button is
    // inactive or its canvas group forbids input.
    if (!TakesKeys())
        return;
    // A listener may destroy the button, for example by closing its screen. The reference is then
    // empty and the members are left alone.
    engine::Ref<SkinnableButton> self(this);
    onClick();
    // The highlight goes after a click even if the pointer still rests on the button; the next
    // enter or select brings it back.
    if (self)
        SetDefaultColors();
}
