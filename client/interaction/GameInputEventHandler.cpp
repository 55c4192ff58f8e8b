#include "client/interaction/GameInputEventHandler.h"

#include "client/contracts/GameSession.h"
#include "engine/ui/Ui.h"

using Handler = GameInputEventHandler;

void GameInputEventHandler::OnCreate()
{
    ConnectCallbacks("player actions");
    Callback("pointer_update", Performed, &Handler::pointer_update);
    Callback("default_action", Performed, &Handler::default_action);
    Callback("move_to_destination", Performed, &Handler::move_to_destination);
    Callback("continuous_move", Performed | Canceled, &Handler::continuous_move);
    Callback("analog_move", Performed | Canceled, &Handler::analog_move);
    Callback("accelerate", Performed | Canceled, &Handler::accelerate);
    Callback("adjust_zoom", Performed, &Handler::adjust_zoom);
    Callback("zoom_in", Performed, &Handler::zoom_in);
    Callback("zoom_out", Performed, &Handler::zoom_out);
    Callback("raw_touch_0", Performed, &Handler::raw_touch_0);
    Callback("raw_touch_1", Performed, &Handler::raw_touch_1);

    commandHandler = GameSession::Current().commands;
    pointerPos = input().pointerPosition();
    Listen(input().focusChanged, [this](bool) { ApplyFocus(); });
    ApplyFocus();
}

void GameInputEventHandler::OverrideFocus(bool focus)
{
    overrideFocus = focus;
    ApplyFocus();
}

void GameInputEventHandler::ApplyFocus()
{
    if (input().hasFocus() && !overrideFocus)
        actionMap().Enable();
    else
        actionMap().Disable();
}

bool GameInputEventHandler::isPointerOverUI() const
{
    return engine::Ui::Current().ElementAt(
        input().touchscreenPresent ? input().primaryTouchPosition() : input().mousePosition());
}

void GameInputEventHandler::pointer_update(const Context& context)
{
    if (!isPointerOverUI())
        pointerPos = context.Value<engine::Vector2>();
}

// What a click does depends on what lies there; on the bare ground one walks to it.
void GameInputEventHandler::default_action(const Context&)
{
    if (!OwnCharacter() || isPointerOverUI())
        return;
    pointerPos = input().pointerPosition();
    CheckDashOnMobile(pointerPos);
    MoveToPointer();
}
