#pragma once

#include "client/hud/help/ObjectUIController.h"
#include "client/hud/menu/NamingDialogs.h"
#include "client/hud/menu/PointerBadge.h"
#include "client/interaction/IContextMenu.h"
#include "client/interaction/menu/ActionUIController.h"
#include "client/interaction/menu/ContextMenuUIController.h"

struct ReactionContext;

// Keeps what the pointer and the open menu offer up to date while the world changes, and opens the menu once more on
// the same thing when an attempt has come to nothing. In help mode things have their names over them.
class WorldMenu : public engine::Component, public virtual IContextMenu
{
public:
    void Describe(engine::Fields& fields) override;
    void OnCreate() override;
    void OnAfterFrame() override;

    ContextController* actionContext() override { return menu->isOpen() ? &reopened : &hovered; }
    void ShowContextMenu(engine::Vector2 screenPosition, InputAction openSubmenu) override;
    void ShowContextMenu(
        const SelectionTarget& target, engine::Vector2 screenPosition, ContextController* contextOverride) override;
    void ShowPortalDestinations(engine::Vector2 screenPosition, InputAction slot) override;
    void TryToActivateSubMenu(InputAction entry) override { menu->TryToActivateSubMenu(entry); }
    void TriggerContextMenuByVector(engine::Vector2 way, bool trigger) override;
    void ResetContextMenuRetryState() override;
    void HideContextMenu() override { menu->Hide(); }
    bool isContextMenuOpen() const override { return menu->isOpen(); }
    void UpdateMousePointer(const SelectionTarget& target) override;
    void forceMoveMode(bool on) override { badge->forceMove(on); }

    bool helpMode() const { return helpLabels->object().active(); }
    void helpMode(bool on);

private:
    void OnChosen(const ActionContext& action);
    void OnActionFailed(HumanoidController& actor, ActionFailureReason reason);
    void OnRemoved(uint64_t id);
    void OnClosed();
    void Reopen(); // where the thing is now
    Game::PlayerAction DefaultKind() const;

    engine::Ref<ContextMenuUIController> menu;
    engine::Ref<PointerBadge> badge;
    engine::Ref<NamingDialogs> naming;
    engine::Ref<ObjectUIController> helpLabels;
    engine::Ref<engine::Button> labelToggle; // help mode for those without a keyboard

    ContextController hovered;  // what the pointer is on
    ContextController reopened; // what the menu was opened on
    SelectionTarget menuTarget;
    bool reopenOnFailure = false; // an action was chosen, and nothing is known of it yet
    bool evaluate = false;        // after this frame
};
