#pragma once

#include "client/interaction/BaseInputEventHandler.h"
#include "client/interaction/InputAction.h"
#include "client/interaction/actions/ActionContext.h"
#include "client/interaction/selection/SelectionContext.h"

// What pointer, fingers and keys do with the things of the world. A click does what suggests itself, the right button
// opens the menu. A finger that drags opens it too, and lifting it runs the slot that it points at. Each slot has a
// key. Walking is with WalkInput, the zoom with ZoomInput.
class GameInputEventHandler : public BaseInputEventHandler
{
public:
    void OnCreate() override;
    void OnDestroy() override;

    SelectionContext& selection() { return selectionContext; }
    bool isTaken() const { return gesture.started || gesture.zooms; } // the finger chooses from the menu, or zooms
    bool isDragging() const;                                          // or may be about to
    void BeginZoom();                                                 // a second one has come
    static constexpr float trembling = 15;                            // pixels that a resting finger moves
    bool pointsAtWorld() const { return actionMap().enabled() && !isPointerOverUI(); }

    // Sends what the player has chosen to the server. An action that isn't from the open menu closes it.
    enum class ChosenBy
    {
        Menu,
        Key
    };
    void InvokeAction(const ActionContext& action, ChosenBy by);

private:
    using Slot = Interaction::InputAction;
    using Vector2 = engine::Vector2;

    void pointer_update(const Context& context);
    void default_action(const Context& context);
    void force_move_mode(const Context& context);
    void select(const Context& context);
    void cancel_select(const Context&) { selectionContext.ClearSelection(); }
    void swap_hands(const Context& context);
    void context_hint(const Context& context);
    void multi_purpose_press_touch(const Context& context);
    void InvokeSlot(Slot slot);
    void InvokeOrShowSubmenu(Slot slot);

    void EndWalk();
    SelectionTarget SelectAt(Vector2 position);
    void SelectAndShowContextMenu(Vector2 position);

    SelectionContext selectionContext;
    bool forceMoveInputOn = false;

    struct Gesture // of the first finger
    {
        Vector2 origin{0, 0};
        bool active = false;
        bool started = false; // it has opened the menu
        bool zooms = false;   // with another one, and until it leaves it means nothing else
    } gesture;
};
