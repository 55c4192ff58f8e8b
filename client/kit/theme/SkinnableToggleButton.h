/*
 * Declares a themed button with a lasting on or off state. Clicks and submits flip the state
 * through the same setter that other code uses, so all of them repaint and notify alike. Hovering
 * only changes the colours.
 */
#pragma once

#include "client/kit/theme/SkinnableComponent.h"
#include "client/kit/theme/ToggledColors.h"
#include "engine/scene/AuthoredEvent.h"
#include "engine/ui/Image.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Text.h"

// A button that stays on until it is clicked again.
class SkinnableToggleButton : public SkinnableComponent,
                              public virtual engine::IPointerHover,
                              public virtual engine::IPointerClick,
                              public virtual engine::ISelectable,
                              public virtual engine::ISubmit
{
public:
    // Gets the new state, and is raised for changes made by code as well as by the player.
    engine::AuthoredEvent<bool> onToggled;

    bool Toggled() const { return toggled; }
    void Toggled(bool value);

    void Describe(engine::Fields& fields) override;
    void OnSkinComponent(const ThemeData& theme) override;
    void OnPointerEnter(const engine::Pointer& pointer) override { Highlight(true); }
    void OnPointerExit(const engine::Pointer& pointer) override { Highlight(false); }
    void OnPointerClick(const engine::Pointer& pointer) override { OnSubmit(); }
    // Selection paints nothing; only the pointer highlights.
    void OnSelect() override {}
    void OnDeselect() override {}
    void OnSubmit() override { Toggled(!toggled); }

private:
    void Highlight(bool on);
    void UpdateColors();
    void AddHighlight();

    // Both are required, while the text and the icons may be missing.
    engine::Ref<engine::Image> background, border;
    engine::Ref<engine::Text> textField;
    engine::Ref<engine::Image> icon, disabledIcon; // shown while it is on, and while it is off
    // Off parts then get 0.6 of their alpha: 1 becomes 0.6, and 0.5 becomes 0.3. Otherwise on and
    // off have the same colours, and only the icons tell them apart.
    bool fadeWhenOff = false;
    ThemeData::ButtonType buttonType = ThemeData::ActionButton;
    // Filled by OnSkinComponent; one set serves text and both icons.
    ToggledColors backgroundColors, borderColors, textColors;
    engine::Color highlightColor;
    // The template can set toggled, so a button may start on without onToggled being raised.
    bool highlighted = false, toggled = false;
};
