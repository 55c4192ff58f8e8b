#pragma once

#include "engine/draw/Sprite.h"
#include "engine/scene/AuthoredEvent.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Pointer.h"

namespace engine
{

// Whether those who listen to a control hear of a value that the program sets.
enum class Notify
{
    Yes,
    No
};

enum class ControlState
{
    Normal,
    Highlighted, // the pointer is over it
    Pressed,
    Selected, // by the keys
    Disabled
};

// The base of everything that a player can use: Button, Toggle, Slider and so on. It shows its state on its picture
// by another sprite or a tint.
class Control : public Component, public virtual IPointerHover, public virtual IPointerPress, public virtual ISelectable
{
public:
    void Describe(Fields& fields) override;

    bool interactable() const { return usable; }
    void interactable(bool value);
    bool CanBeUsed() const; // also the canvas groups around it allow it
    ControlState state() const { return shownState; }
    void Refresh(); // brings the look in line with the state

    // What shows the state; none: the graphic on its own object. The sprites are for images.
    Ref<Graphic> target;
    Sprite highlightedSprite, pressedSprite, selectedSprite, disabledSprite;
    Color highlightedColor{1.06f, 1.06f, 1.06f, 1}, pressedColor{0.9f, 0.9f, 0.9f, 1},
        selectedColor{1.12f, 1.12f, 1.12f, 1}, disabledColor{0.75f, 0.75f, 0.75f, 0.65f};

    void OnEnable() override;
    void OnDisable() override;
    void OnFieldsChanged() override { Refresh(); }
    void OnPointerEnter(const Pointer& pointer) override;
    void OnPointerExit(const Pointer& pointer) override;
    void OnPointerDown(const Pointer& pointer) override;
    void OnPointerUp(const Pointer& pointer) override;
    bool TakesKeys() const override { return CanBeUsed(); }
    void OnSelect() override { Refresh(); }
    void OnDeselect() override { Refresh(); }

    static const std::vector<Control*>& All(); // the active ones

protected:
    virtual void OnStateChanged() {}
    virtual bool ShowsSelection() const; // by default only one that the keys have made: who clicks, knows where
    bool held() const { return isHeld; }

private:
    bool usable = true;
    bool isHovered = false, isHeld = false;
    ControlState shownState = ControlState::Normal;
};

} // namespace engine
