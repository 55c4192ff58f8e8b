/*
 * Declares a themed button that answers to pointer and keys alike. Entering and selecting lay on
 * the highlight, leaving and deselecting remove it, and a left click or a submit raises onClick
 * through Click. The remembered colours must be taken again whenever the parts are repainted,
 * since all restoring relies on them.
 */
#pragma once

#include "client/kit/theme/SkinnablePanelBase.h"
#include "engine/scene/AuthoredEvent.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Pointer.h"

// The button of most screens. It can't be switched off: who must refuse clicks hides it. Where a button has to be
// greyed out, use "ui/Button" with the engine's Button.
//     Listen(leaveButton->onClick, &CampPanel::Leave);     Ref<SkinnableButton> leaveButton
class SkinnableButton : public SkinnablePanelBase,
                        public virtual engine::IPointerHover,
                        public virtual engine::IPointerPress,
                        public virtual engine::IPointerClick,
                        public virtual engine::ISelectable,
                        public virtual engine::ISubmit
{
public:
    engine::AuthoredEvent<> onClick, onDoubleClick;

    // Paints border, icon and label but not the background, which is left to show a press.
    void AddHighlight();
    void SetDefaultColors();

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;
    void OnDisable() override;
    // Fixed, so the frame and the usual fill are the theme's thin ones.
    PanelBorder BorderType() const override { return Thin; }
    engine::Color OnBackgroundColor(const ThemeData& theme) const override;
    engine::Sprite OnBackgroundImage(const ThemeData& theme) const override;
    void OnSkinComponent(const ThemeData& theme) override;

    // Hover and selection share one flag, so whichever ends first removes the highlight.
    void OnPointerEnter(const engine::Pointer& pointer) override { AddHighlight(); }
    void OnPointerExit(const engine::Pointer& pointer) override { SetDefaultColors(); }
    void OnPointerDown(const engine::Pointer& pointer) override;
    // Nothing to do: the colours are restored by Click or by the pointer's leaving.
    void OnPointerUp(const engine::Pointer& pointer) override {}
    void OnPointerClick(const engine::Pointer& pointer) override;
    // Click asks this as well, so the rule holds for every way of clicking.
    bool TakesKeys() const override { return activeAndEnabled() && engine::CanvasGroup::Allows(object()); }
    void OnSelect() override { AddHighlight(); }
    void OnDeselect() override { SetDefaultColors(); }
    void OnSubmit() override { Click(); }
    void Click();

protected:
    engine::Ref<engine::Image> buttonIcon; // tinted like the label; leave it out for coloured pictures
    engine::Ref<engine::Graphic> buttonLabel;
    // Each switch makes its colour below win over the theme's, and is asked at every theming, so
    // the choice outlasts a change of theme.
    bool overrideBackgroundColor = false, overrideIconColor = false;
    engine::Color backgroundOverrideColor, iconOverrideColor;
    // Only FloatingButton changes the look here, by its background shape.
    ThemeData::ButtonType buttonType = ThemeData::ActionButton;

private:
    // Reads the colours the parts have now, so it must not run while a highlight or a press is
    // painted.
    void KeepDefaultColors();

    // Lets a change of theme keep the highlight of a button that is hovered or selected.
    bool highlighted = false;
    // From the theme once there is one; until then the template's border and background colours.
    engine::Color highlightColor, pressedColor;
    // The resting look, which SetDefaultColors paints back.
    engine::Color defaultBackgroundColor, defaultBorderColor, defaultIconColor, defaultTextColor;
};
