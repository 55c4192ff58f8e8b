#include "client/hud/controls/UIInputEventHandler.h"

#include "client/hud/PCUIController.h"

using Handler = UIInputEventHandler;

static PCUIController& Interface() { return PCUIController::Current(); }

void UIInputEventHandler::OnCreate()
{
    ConnectCallbacks("ui actions");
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
    if (!isHeld || !Interface().openInputField())
        Interface().helpMode(isHeld);
}

void UIInputEventHandler::toggle_menu(const Context&) { Interface().openMainMenu(!Interface().openMainMenu()); }
// The key also ends what is being written, which begins nothing else.
void UIInputEventHandler::start_input(const Context&)
{
    if (!input().textWanted())
        Interface().openInputField(true);
}
void UIInputEventHandler::cancel_input(const Context&)
{
    if (Interface().openInputField())
        Interface().openInputField(false);
    else
        Interface().ClosePanels();
}

void UIInputEventHandler::toggle_techtree_view(const Context&)
{
    Interface().showTechNodeGraphView(!Interface().showTechNodeGraphView());
    if (!Interface().showTechNodeGraphView())
        return;
    Interface().openInputField(false);
    Interface().HideContextMenu();
}
