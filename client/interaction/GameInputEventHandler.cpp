#include "client/interaction/GameInputEventHandler.h"

#include "client/interaction/WalkInput.h"
#include "client/session/OwnCharacter.h"

void GameInputEventHandler::OnCreate()
{
    ConnectCallbacks("player actions");
    Callback("default_action", Performed, &GameInputEventHandler::default_action);
}

// What a click does depends on what lies there; on the bare ground one walks to it.
void GameInputEventHandler::default_action(const Context&)
{
    if (!OwnCharacter() || isPointerOverUI())
        return;
    WalkInput::CheckDashOnMobile(input().pointerPosition());
    WalkInput::MoveTo(input().pointerPosition());
}
