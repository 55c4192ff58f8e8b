#pragma once

#include "engine/input/PointerEvent.h"
#include "engine/scene/SceneObject.h"

namespace engine
{

// What a UI element learns about the mouse or a finger that does something to it.
struct Pointer
{
    int number = PointerEvent::mouse; // or the finger's place, from 0
    PointerButton button = PointerButton::Left;
    Vector2 position{0, 0};      // in pixels of the screen, from the lower left corner
    Vector2 delta{0, 0};         // since the last event of this kind
    Vector2 pressPosition{0, 0}; // where it went down
    Vector2 scroll{0, 0};        // in notches
    int clicks = 1;              // 2 for the second one of a double click
    bool dragging = false;
    Ref<SceneObject> hit;     // the topmost element under it
    Ref<SceneObject> pressed; // who got OnPointerDown
    Ref<SceneObject> dragged; // who gets the drag, once there is one
};

struct KeyEvent;

enum class MoveDirection
{
    Left,
    Right,
    Up,
    Down
};

// Components that take part in what the pointer and the keyboard do derive from these. An event goes to the element
// that is hit, or else to its nearest parent that has such a component.
struct IPointerHover // all parents hear it too
{
    virtual ~IPointerHover() = default;
    virtual void OnPointerEnter(const Pointer& pointer) = 0;
    virtual void OnPointerExit(const Pointer& pointer) = 0;
};
struct IPointerPress
{
    virtual ~IPointerPress() = default;
    virtual void OnPointerDown(const Pointer& pointer) = 0;
    virtual void OnPointerUp(const Pointer& pointer) = 0; // wherever the pointer is by then
};
struct IPointerClick // pressed and released on the same element, without a drag between
{
    virtual ~IPointerClick() = default;
    virtual bool WantsClick(const Pointer& pointer) const { return true; } // else it goes on to the parents
    virtual void OnPointerClick(const Pointer& pointer) = 0;
};
struct IPointerDrag
{
    virtual ~IPointerDrag() = default;
    // Whether it takes a drag that has come from pressPosition so far; else it goes on to the parents.
    virtual bool WantsDrag(const Pointer& pointer) const { return true; }
    virtual void OnBeginDrag(const Pointer& pointer) = 0;
    virtual void OnDrag(const Pointer& pointer) = 0;
    virtual void OnEndDrag(const Pointer& pointer) = 0;
};
struct IPointerDrop // something that was dragged is let go over it
{
    virtual ~IPointerDrop() = default;
    virtual void OnDrop(const Pointer& pointer) = 0;
};
struct IPointerScroll
{
    virtual ~IPointerScroll() = default;
    virtual bool WantsScroll(const Pointer& pointer) const { return true; }
    virtual void OnScroll(const Pointer& pointer) = 0;
};
struct ISelectable // one element at a time is selected: it gets the keys
{
    virtual ~ISelectable() = default;
    virtual bool TakesKeys() const { return true; } // whether keys may select it now
    virtual void OnSelect() = 0;
    virtual void OnDeselect() = 0;
};
struct ISubmit // the enter key or the pad's lower button
{
    virtual ~ISubmit() = default;
    virtual void OnSubmit() = 0;
};
struct IKeyTarget // every key while it is selected; answers whether it has used it
{
    virtual ~IKeyTarget() = default;
    virtual bool OnKey(const KeyEvent& key) = 0;
};
struct IMoveKeys // arrow keys and the pad's cross; answers false to let the selection move on
{
    virtual ~IMoveKeys() = default;
    virtual bool OnMove(MoveDirection direction) = 0;
};

} // namespace engine
