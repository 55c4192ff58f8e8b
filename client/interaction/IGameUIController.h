#pragma once

#include "client/interaction/IInputFocus.h"
#include "client/interaction/InputAction.h"
#include "engine/base/Math.h"

class ContextController;
class HumanoidController;
struct IProgressiveCreationPanel;
class SelectionTarget;
namespace Data
{
class TechNodeDef;
}
namespace Game
{
struct IActionProvider;
}

// What input, commands and panels ask of the interface of the game. PCUIController is the one that there is:
//     if (auto* ui = PCUIController::CurrentOrNone()) ui->ShowMissionView();
// What needs a panel that isn't there does nothing.
struct IGameUIController
{
    using InputAction = Interaction::InputAction;

    virtual ~IGameUIController() = default;

    virtual const Game::IActionProvider* actions() const = 0; // none until the server has sent them
    virtual bool tutorialMode() const = 0;
    virtual IInputFocus& inputFocus() = 0;

    // --- Modes
    virtual bool helpMode() const = 0; // names over things
    virtual void helpMode(bool on) = 0;
    virtual bool forceMoveMode() const = 0; // the pointer says that a click only walks
    virtual void forceMoveMode(bool on) = 0;
    virtual bool selectionMode() const = 0; // the things under the pointer are gone through one by one
    virtual void selectionMode(bool on) = 0;
    virtual bool showHUD() const = 0;
    virtual void showHUD(bool shown) = 0;

    // --- The menu around a thing, and the pointer over it
    virtual ContextController* actionContext() = 0; // of what the menu is open on, or else the pointer
    virtual void ShowContextMenu(engine::Vector2 screenPosition, InputAction openSubmenu) = 0;
    virtual void ShowContextMenu(const SelectionTarget& target, engine::Vector2 screenPosition,
        ContextController* contextOverride = nullptr) = 0;
    virtual void ShowPortalDestinations(engine::Vector2 screenPosition, InputAction slot) = 0;
    virtual bool HasActiveSubMenu() const = 0;
    virtual void TryToActivateSubMenu(InputAction entry) = 0;
    virtual void TriggerContextMenuByVector(engine::Vector2 way, bool trigger) = 0;
    virtual void ResetContextMenuRetryState() = 0;
    virtual void HideContextMenu() = 0;
    virtual bool isContextMenuOpen() const = 0;
    virtual void ShowHoverFor(const SelectionTarget& target) = 0;
    virtual void UpdateMousePointer(const SelectionTarget& target) = 0;

    // --- Talking
    static constexpr int defaultInputCharacterLimit = 50; // in 16-bit units
    virtual bool openInputField() const = 0;
    virtual void openInputField(bool open) = 0;
    virtual bool openDevInputField() const = 0;
    virtual void openDevInputField(bool open) = 0;
    virtual void HandlePlayerTypedText(const std::string& text, bool displayed) = 0; // filters it and says it
    virtual void MakePlayerSayText(HumanoidController& player, const std::string& text) = 0;

    // --- Panels
    virtual bool openMainMenu() const = 0;
    virtual void openMainMenu(bool open) = 0; // closes the technology tree instead, when that shows
    virtual void ShowInHintBook(const SelectionTarget& target) = 0;
    virtual void ShowMissionView() = 0;
    virtual void ShowLiveMemberView() = 0;
    virtual void ShowTechNodeInGraphView(const Data::TechNodeDef& node) = 0;
    virtual bool showTechNodeGraphView() const = 0;
    virtual void showTechNodeGraphView(bool shown) = 0;
    virtual IProgressiveCreationPanel* CreateProgressiveContext(const std::string& result) = 0;

    // Covers the screen and counts down, with the seconds in place of {0}; then asks whether all is well again.
    virtual void RequestWaiting(float seconds, const std::string& text, std::function<bool()> completed) = 0;
};
