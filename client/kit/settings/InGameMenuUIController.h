#pragma once

#include "client/kit/dialogs/PopUpController.h"
#include "client/kit/settings/GraphicsSettingsViewController.h"
#include "client/kit/widgets/SliderUIController.h"
#include "engine/ui/Button.h"

// The player's settings, in the lobby and in a life: template "ui/SettingsMenu". All that is changed counts at once.
//     menu->Initialize(canvas);
//     menu->Show({.viewer = viewer, .quit = [this] { QuitLife(); }});
class InGameMenuUIController : public engine::Component
{
public:
    // A button without something to do isn't shown.
    struct Options
    {
        WorldViewer* viewer = nullptr; // none in the lobby
        std::function<void()> quit;    // in a life
        std::function<void()> logout;  // in the lobby
        std::function<void()> redeemCode, restorePurchases;
        std::function<void()> closed;
        // Tools of a life, each with a switch. They live as long as the menu.
        engine::SceneObject *renderSettings = nullptr, *gameMasterPanel = nullptr;
    };

    void Initialize(engine::SceneObject* popupRootOverride = nullptr); // once, before the first Show
    void Show(Options options);
    void CloseClicked();
    void ShowCloseButton(bool show) { closeButton->object().active(show); }

    void Describe(engine::Fields& fields) override;
    void OnStart() override; // one that nobody has shown shows itself

private:
    void ShowSound();
    void ShowTools();
    void ShowButtons();
    void AskToQuit();

    engine::Ref<engine::Text> titleText;
    engine::Ref<SkinnableButton> quitButton, logoutButton, redeemCodeButton, restorePurchasesButton;
    engine::Ref<engine::Button> closeButton;
    engine::Ref<SliderUIController> ambientVolumeController, actionVolumeController;
    engine::Ref<ToggleSettingUIController> muteSoundController, showShortcutsToggle, showRenderSettings,
        showGameMasterControls;
    engine::Ref<GraphicsSettingsViewController> graphicsViewController;
    engine::Ref<PopUpController> popUp;

    std::optional<Options> current; // of the last Show
    std::array<engine::Connection, 4> clicks;
};
