#pragma once

#include "client/hud/help/ObjectUIController.h"
#include "client/hud/menu/NamingDialogs.h"
#include "client/hud/menu/PointerBadge.h"
#include "client/interaction/menu/ActionUIController.h"
#include "client/interaction/menu/ContextMenuUIController.h"

struct ReactionContext;

// The menu around a thing of the world, and what the pointer looks like over it. PCUIController leaves to it what
// IGameUIController says of them. It keeps what the pointer and the open menu offer up to date while the world changes,
// and opens the menu once more on the same thing when an attempt has come to nothing.
class WorldMenu : public engine::Component
{
public:
    using InputAction = Interaction::InputAction;

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;
    void OnAfterFrame() override;

    ContextController* actionContext() { return menu->isOpen() ? &reopened : &hovered; }
    void ShowContextMenu(engine::Vector2 screenPosition, InputAction openSubmenu);
    void ShowContextMenu(
        const SelectionTarget& target, engine::Vector2 screenPosition, ContextController* contextOverride);
    void ShowPortalDestinations(engine::Vector2 screenPosition, InputAction slot);
    bool HasActiveSubMenu() const { return menu->HasActiveSubMenu(); }
    void TryToActivateSubMenu(InputAction entry) { menu->TryToActivateSubMenu(entry); }
    void TriggerContextMenuByVector(engine::Vector2 way, bool trigger);
    void ResetContextMenuRetryState();
    void HideContextMenu() { menu->Hide(); }
    bool isContextMenuOpen() const { return menu->isOpen(); }
    void UpdateMousePointer(const SelectionTarget& target);
    bool forceMoveMode() const { return badge->forceMove(); }
    void forceMoveMode(bool on) { badge->forceMove(on); }

private:
    void OnChosen(const ActionContext& action);
    void OnActionFailed(HumanoidController& actor, ActionFailureReason reason);
    void OnRemoved(uint64_t id);
    void Reopen(); // where the thing is now
    Game::PlayerAction DefaultKind() const;

    engine::Ref<ContextMenuUIController> menu;
    engine::Ref<ActionUIController> keys;
    engine::Ref<PointerBadge> badge;
    engine::Ref<NamingDialogs> naming;
    engine::Ref<ObjectUIController> helpLabels;

    ContextController hovered;  // what the pointer is on
    ContextController reopened; // what the menu was opened on
    SelectionTarget menuTarget;
    engine::Vector2 menuPosition{0, 0};
    bool reopenOnFailure = false; // an action was chosen, and nothing is known of it yet
    bool evaluate = false;        // after this frame
};
