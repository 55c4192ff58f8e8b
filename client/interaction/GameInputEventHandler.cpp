#include "client/interaction/GameInputEventHandler.h"

#include "client/interaction/WalkInput.h"
#include "client/objects/people/HumanoidController.h"
#include "client/objects/registry/PlayerManager.h"
#include "client/session/OwnCharacter.h"
#include "engine/scene/Runtime.h"
#include "engine/ui/Ui.h"

void GameInputEventHandler::OnCreate()
{
    ConnectCallbacks("player actions");
    Callback("pointer_update", Performed, &GameInputEventHandler::pointer_update);
    Callback("default_action", Performed, &GameInputEventHandler::default_action);
    engine::Ui::Current().keysMoveSelection = false; // they walk

    selectionContext.enableSelectionHistory(false);
    selectionContext.device(engine::Runtime::Current().Find<ISelectionDevice>());
    if (auto* players = Game::PlayerManager::CurrentOrNone())
        Listen(players->onPlayerSpawned, [this](HumanoidController* self) { selectionContext.playerObject(self); });
}

void GameInputEventHandler::pointer_update(const Context& context)
{
    if (selectionContext.device() && !isPointerOverUI())
        selectionContext.pointerPosition(context.Value<engine::Vector2>());
}

void GameInputEventHandler::OnDestroy()
{
    if (engine::Ui::exists())
        engine::Ui::Current().keysMoveSelection = true;
    BaseInputEventHandler::OnDestroy();
}

// What a click does depends on what lies there; on the bare ground one walks to it.
void GameInputEventHandler::default_action(const Context&)
{
    if (!OwnCharacter() || isPointerOverUI())
        return;
    WalkInput::CheckDashOnMobile(input().pointerPosition());
    WalkInput::MoveTo(input().pointerPosition());
}
