#pragma once

#include "client/interaction/InputAction.h"
#include "engine/base/Math.h"

class ContextController;
class SelectionTarget;

// The menu around a thing of the world, and what the pointer looks like over it. PCUIController leaves to it what
// IGameUIController says of them.
struct IWorldMenu
{
    using InputAction = Interaction::InputAction;

    virtual ~IWorldMenu() = default;

    virtual ContextController* actionContext() = 0;
    virtual void ShowContextMenu(engine::Vector2 screenPosition, InputAction openSubmenu) = 0;
    virtual void ShowContextMenu(
        const SelectionTarget& target, engine::Vector2 screenPosition, ContextController* contextOverride) = 0;
    virtual void ShowPortalDestinations(engine::Vector2 screenPosition, InputAction slot) = 0;
    virtual bool HasActiveSubMenu() const = 0;
    virtual void TryToActivateSubMenu(InputAction entry) = 0;
    virtual void TriggerContextMenuByVector(engine::Vector2 way, bool trigger) = 0;
    virtual void ResetContextMenuRetryState() = 0;
    virtual void HideContextMenu() = 0;
    virtual bool isContextMenuOpen() const = 0;
    virtual void UpdateMousePointer(const SelectionTarget& target) = 0;
    virtual bool forceMoveMode() const = 0;
    virtual void forceMoveMode(bool on) = 0;
};
