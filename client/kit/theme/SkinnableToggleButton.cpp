/*
 * Keeps a set of on and off colours for each kind of part and paints the set that fits the state.
 * Theming fills the sets, while toggling and the end of a highlight repaint from them through
 * UpdateColors. The highlight is laid on top afterwards, so nothing needs to be read back from the
 * parts.
 */
#include "client/kit/theme/SkinnableToggleButton.h"

void SkinnableToggleButton::Describe(engine::Fields& fields)
{
    SkinnableComponent::Describe(fields);
    fields(NAMED(background, border));
    fields.Optional(NAMED(textField, icon, disabledIcon));
    fields(NAMED(fadeWhenOff, buttonType, toggled, onToggled));
}

void SkinnableToggleButton::OnSkinComponent(const ThemeData& theme)
{
    bool floating = buttonType == ThemeData::FloatingButton;
    backgroundColors.Init(theme.colors.buttonDefault, fadeWhenOff);
    background->sprite(floating ? theme.floatingButtonShape : theme.thinFill);
    borderColors.Init(theme.colors.borderDefault, fadeWhenOff);
    // A floating button keeps the border picture of its template.
    if (!floating)
        border->sprite(theme.thinFrame);
    textColors.Init(theme.colors.textDefault, fadeWhenOff);
    UpdateColors();
    highlightColor = theme.colors.borderHighlighted;
}

void SkinnableToggleButton::UpdateColors()
{
    background->color(backgroundColors.Of(toggled));
    border->color(borderColors.Of(toggled));
    const engine::Color& text = textColors.Of(toggled);
    if (textField)
        textField->color(text);
    if (icon)
    {
        icon->color(text);
        // Icon and disabledIcon take turns: exactly one of them is active, if both are there.
        icon->object().active(toggled);
    }
    if (disabledIcon)
    {
        disabledIcon->color(text);
        disabledIcon->object().active(!toggled);
    }
    // The colours above have just covered the highlight, so it is laid on again.
    if (highlighted)
        AddHighlight();
}

void SkinnableToggleButton::AddHighlight()
{
    highlighted = true;
    // The background is left out, so it still shows on or off under the highlight.
    const std::initializer_list<engine::Graphic*> parts{border.get(), icon.get(), disabledIcon.get(), textField.get()};
    for (engine::Graphic* part : parts)
        if (part)
            part->color(highlightColor);
}

void SkinnableToggleButton::Highlight(bool on)
{
    highlighted = on;
    // Repaints both ways: with the flag off this restores the plain colours, with it on it ends in
    // AddHighlight.
    UpdateColors();
}

void SkinnableToggleButton::Toggled(bool value)
{
    // Setting the same value is silent, so a listener may set the state it was told without
    // starting a loop.
    if (value == toggled)
        return;
    toggled = value;
    UpdateColors();
    // Raised last, so that listeners find the new state and look in place.
    onToggled(toggled);
}
