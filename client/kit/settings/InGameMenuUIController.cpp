/*
 * Fills the settings menu from the options its opener passes and hides the rows and buttons that
 * have nothing behind them. Show stores the options in current first, because the steps after it
 * read them from there. Sound and shortcut controls write straight to the global settings, while
 * the buttons call back to the opener. Quitting goes through a question in popUp, so Initialize
 * should come before it to say where that window goes.
 */
#include "client/kit/settings/InGameMenuUIController.h"

#include "client/core/settings/GlobalSettingsManager.h"
#include "client/core/text/CultureManager.h"
#include "client/core/tools/AppUtils.h"
#include "engine/scene/Runtime.h"
#include "engine/ui/Canvas.h"

using Tr = CultureManager::Tr;

void InGameMenuUIController::Describe(engine::Fields& fields)
{
    fields(NAMED(titleText, quitButton, logoutButton, redeemCodeButton, restorePurchasesButton, closeButton,
        ambientVolumeController, actionVolumeController, muteSoundController, showShortcutsToggle, showRenderSettings,
        showGameMasterControls, graphicsViewController, popUp));
    fields.Operation("CloseClicked", &InGameMenuUIController::CloseClicked);
}

void InGameMenuUIController::Initialize(engine::SceneObject* popupRootOverride)
{
    // An override counts only if it has a canvas itself; otherwise the canvas around the menu is
    // taken. With neither, popUp keeps the place it had.
    auto* canvas = popupRootOverride ? popupRootOverride->Get<engine::Canvas>() : nullptr;
    if (!canvas)
        canvas = object().GetInParents<engine::Canvas>();
    if (canvas)
        popUp->Init(canvas->object());
}

void InGameMenuUIController::OnStart()
{
    // An opener that has called Show before the start keeps its options. Otherwise the menu sets
    // itself up with default ones.
    if (current)
        return;
    Initialize();
    Show({});
}

void InGameMenuUIController::Show(Options options)
{
    current = std::move(options);
    titleText->text(Tr::ui("settings"));
    ShowSound();
    graphicsViewController->Show(current->viewer);
    auto& settings = GlobalSettingsManager::Current();
    showShortcutsToggle->Show(
        settings.displayActionShortcuts(), [&settings](bool on) { settings.displayActionShortcuts(on); });
    ShowTools();
    ShowButtons();
    object().active(true);
}

void InGameMenuUIController::ShowSound()
{
    auto& settings = GlobalSettingsManager::Current();
    ambientVolumeController->Show(settings.ambientVolume(), Tr::ui("Music Volume Level"),
        [&settings](float level) { settings.ambientVolume(level); });
    actionVolumeController->Show(settings.actionVolume(), Tr::ui("Effects Volume Level"),
        [&settings](float level) { settings.actionVolume(level); });
    muteSoundController->Show(settings.muteSound(), [&settings](bool muted) { settings.muteSound(muted); });
}

static void ShowSwitch(ToggleSettingUIController& row, engine::SceneObject* tool)
{
    // Without a tool the row is hidden. With one, the switch starts from the tool's present state
    // and keeps a plain pointer to it, so the tool must live as long as the row can be pressed.
    row.object().active(tool);
    if (tool)
        row.Show(tool->active(), [tool](bool on) { tool->active(on); });
}

void InGameMenuUIController::ShowTools()
{
    ShowSwitch(*showRenderSettings, current->renderSettings);
    ShowSwitch(*showGameMasterControls, current->gameMasterPanel);
}

static engine::Connection ShowButton(
    const SkinnableButton& button, const std::string& label, const std::function<void()>& clicked)
{
    button.object().active(bool(clicked));
    // The search includes inactive objects because the line above may just have hidden the button.
    button.object().GetInChildren<engine::Text>(engine::Inactive::Include)->text(label);
    // An empty function gives an empty connection. The caller stores the result in the same place
    // of clicks at each Show, in place of the one from before.
    return clicked ? const_cast<SkinnableButton&>(button).onClick.Add(clicked) : engine::Connection();
}

void InGameMenuUIController::ShowButtons()
{
    // Stays empty when the opener gave no way to quit, and ShowButton then hides the button. The
    // other three pass the opener's functions on as they are, without a question.
    std::function<void()> ask;
    if (current->quit)
        ask = [this] { AskToQuit(); };
    clicks[0] = ShowButton(*quitButton, Tr::ui("quit"), ask);
    clicks[1] = ShowButton(*logoutButton, Tr::ui("log out"), current->logout);
    clicks[2] = ShowButton(*redeemCodeButton, Tr::ui("Use Redeem Code"), current->redeemCode);
    clicks[3] = ShowButton(*restorePurchasesButton, "找回未到账的购买", current->restorePurchases);
}

void InGameMenuUIController::AskToQuit()
{
    popUp->Show(Tr::ui("Leave the mortal world?"), Tr::ui("OK"), Tr::ui("Cancel"),
        [this](PopUpController::Result result, const std::string&)
        {
            if (result != PopUpController::Accepted)
                return;
            // In "gateRoom" the program itself is quit and the opener's function isn't called.
            // Elsewhere that function runs from a local copy: if it destroys the menu, current
            // goes with it, but the function being run doesn't.
            if (engine::Runtime::Current().sceneName() == "gateRoom")
                AppUtils::Quit();
            else if (auto quit = current->quit) // may destroy this menu
                quit();
        });
}

void InGameMenuUIController::CloseClicked()
{
    object().active(false);
    // The function is copied here as well, so it may destroy the menu or replace current while it
    // runs. Without options there is nothing to call, and the menu is only hidden.
    if (auto closed = current ? current->closed : nullptr)
        closed();
}
