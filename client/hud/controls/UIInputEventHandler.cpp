/*
 * Binds five named input actions to handlers that open, close or toggle parts of the interface.
 * The handlers keep no state of their own and decide from what is open at the moment, so the same
 * key can close one thing now and open another later.
 */
#include "client/hud/controls/UIInputEventHandler.h"

#include "client/hud/ITechnologyGraph.h"
#include "client/hud/PCUIController.h"
#include "client/hud/menu/WorldMenu.h"
#include "client/hud/speech/SpeechInput.h"
#include "client/interaction/GameUi.h"
#include "client/interaction/ISideUI.h"
#include "client/kit/settings/AboutInformationUIController.h"

using Handler = UIInputEventHandler;

void UIInputEventHandler::OnCreate()
{
    ConnectCallbacks("ui actions");
    // Bound to both phases, as the second one reports the release that ends help mode.
    Callback("toggle_helpmode", Performed | Canceled, &Handler::toggle_helpmode);
    Callback("toggle_menu", Performed, &Handler::toggle_menu);
    Callback("start_input", Performed, &Handler::start_input);
    Callback("cancel_input", Performed, &Handler::cancel_input);
    Callback("toggle_techtree_view", Performed, &Handler::toggle_techtree_view);
}

// While one writes the key begins nothing, but letting go of it still ends what it began.
void UIInputEventHandler::toggle_helpmode(const Context& context)
{
    const bool isHeld = context.phase == engine::InputPhase::Performed;
    // With speech open a press is dropped, while a release passes through !isHeld and still
    // reaches helpMode(false).
    if (!isHeld || !GameUi<SpeechInput>()->isOpen())
        GameUi<WorldMenu>()->helpMode(isHeld);
}

// The key also leaves the technology tree.
void UIInputEventHandler::toggle_menu(const Context&)
{
    auto& technology = *GameUi<ITechnologyGraph>();
    auto& panels = *GameUi<ISideUI>();
    // With the tree showing, this press only closes it; the settings need another one.
    if (technology.isShowing())
        technology.Close();
    else if (panels.activeView() == ISideUI::View::Settings)
        panels.Hide();
    else
        panels.Show(ISideUI::View::Settings);
}

// The key also ends what is being written, which begins nothing else.
void UIInputEventHandler::start_input(const Context&)
{
    if (!input().textWanted())
        GameUi<SpeechInput>()->Open();
}

void UIInputEventHandler::cancel_input(const Context&)
{
    auto& speech = *GameUi<SpeechInput>();
    auto& ui = PCUIController::Current();
    // One layer for each press: speech first, then the about page, and the panels only when
    // neither is there.
    if (speech.isOpen())
        speech.Close();
    else if (auto* about = ui.object().GetInChildren<AboutInformationUIController>()) // over the settings
        about->GoBack();
    else
        ui.ClosePanels();
}

void UIInputEventHandler::toggle_techtree_view(const Context&)
{
    auto& technology = *GameUi<ITechnologyGraph>();
    // Returning here leaves speech and the context menu as they are; only opening the tree closes
    // them.
    if (technology.isShowing())
        return technology.Close();
    technology.Show();
    GameUi<SpeechInput>()->Close();
    GameUi<IContextMenu>()->HideContextMenu();
}
