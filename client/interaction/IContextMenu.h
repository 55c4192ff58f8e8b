#pragma once

#include "client/interaction/InputAction.h"
#include "engine/base/Math.h"

class ContextController;
class SelectionTarget;

// The menu around a thing of the world, and the pointer over it.
struct IContextMenu
{
    using InputAction = Interaction::InputAction;

    virtual ~IContextMenu() = default;

    virtual ContextController* actionContext() = 0; // of what the menu is open on, or else the pointer
    virtual void ShowContextMenu(engine::Vector2 screenPosition, InputAction openSubmenu) = 0;
    virtual void ShowContextMenu(const SelectionTarget& target, engine::Vector2 screenPosition,
        ContextController* contextOverride = nullptr) = 0;
    virtual void ShowPortalDestinations(engine::Vector2 screenPosition, InputAction slot) = 0;
    virtual void TryToActivateSubMenu(InputAction entry) = 0;
    virtual void TriggerContextMenuByVector(engine::Vector2 way, bool trigger) = 0;
    virtual void ResetContextMenuRetryState() = 0; // and hides the menu
    virtual void HideContextMenu() = 0;
    virtual bool isContextMenuOpen() const = 0;
    virtual void UpdateMousePointer(const SelectionTarget& target) = 0;
    virtual void forceMoveMode(bool on) = 0; // the pointer says that a click only walks
};
