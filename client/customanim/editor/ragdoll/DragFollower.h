#pragma once

#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Pointer.h"

// A handle that the player drags. While nobody does, it is led along with the part that it moves.
class DragFollower : public engine::Component, public virtual engine::IPointerPress, public virtual engine::IPointerDrag
{
public:
    void OnDisable() override;

    bool interactable() const { return usable; }
    void interactable(bool value); // else it is neither seen nor felt
    bool pressed() const { return finger.has_value(); }
    bool dragged() const { return isDragged; }

    engine::Vector2 position() const { return engine::Vector2(object().worldPosition()); } // on the screen
    void position(engine::Vector2 pixels) { engine::Canvas::MoveTo(engine::Element::Of(*this), pixels); }

    // Handles lie close together: whichever is hit, the nearest one is meant.
    void OnPointerDown(const engine::Pointer& pointer) override;
    void OnPointerUp(const engine::Pointer& pointer) override;
    void OnBeginDrag(const engine::Pointer& pointer) override;
    void OnDrag(const engine::Pointer& pointer) override;
    void OnEndDrag(const engine::Pointer& pointer) override {}

private:
    void Hold(std::optional<int> value);
    DragFollower& NearestTo(engine::Vector2 pixels);
    DragFollower* HeldBy(const engine::Pointer& pointer) const;

    std::optional<int> finger; // that holds it
    bool isDragged = false, usable = true;
};
