#include "client/interaction/GameInputEventHandler.h"

#include "client/contracts/GameSession.h"
#include "client/interaction/WalkInput.h"
#include "client/interaction/ZoomInput.h"
#include "client/interaction/actions/ActionPerformer.h"
#include "client/interaction/actions/ContextController.h"
#include "client/map/Tile.h"
#include "client/map/WorldMap.h"
#include "client/map/view/WorldViewer.h"
#include "client/objects/people/HumanoidController.h"
#include "client/objects/registry/PlayerManager.h"
#include "client/session/OwnCharacter.h"
#include "engine/scene/Runtime.h"
#include "engine/ui/Ui.h"

using Handler = GameInputEventHandler;
using engine::InputPhase;

static HumanoidController* Self()
{
    auto* players = Game::PlayerManager::CurrentOrNone();
    return players ? players->selfPlayer() : nullptr;
}

IGameUIController* GameInputEventHandler::ui()
{
    static engine::Ref<IGameUIController> found;
    if (!found)
        found = engine::Runtime::Current().Find<IGameUIController>();
    return found.get();
}

void GameInputEventHandler::OnCreate()
{
    ConnectCallbacks("player actions");
    Callback("pointer_update", Performed, &Handler::pointer_update);
    Callback("default_action", Performed, &Handler::default_action);
    Callback("force_move_mode", Started | Canceled, &Handler::force_move_mode);
    Callback("multi_purpose_press_touch", Started | Canceled, &Handler::multi_purpose_press_touch);
    Callback("select", Performed, &Handler::select);
    Callback("cancel_select", Performed, &Handler::cancel_select);
    Callback("swap_hands", Performed, &Handler::swap_hands);
    Callback("context_hint", Performed, &Handler::context_hint);
    Callback("context_lower_right", Performed, [this] { InvokeSlot(Slot::ContextMenuLowerRight); });
    for (auto [action, slot] : {std::pair("context_upper_right", Slot::ContextMenuUpperRight),
             std::pair("context_upper_left", Slot::ContextMenuUpperLeft),
             std::pair("context_lower_left", Slot::ContextMenuLowerLeft),
             std::pair("context_top", Slot::ContextMenuTop)})
        Callback(action, Performed, [this, slot = slot] { InvokeOrShowSubmenu(slot); });
    for (int entry = 0; entry < 9; entry++)
        Callback(fmt::format("crafting_alternative_{}", entry + 1), Performed,
            [this, entry] { InvokeOrShowSubmenu(Slot(int(Slot::CraftingAlternative1) + entry)); });
    engine::Ui::Current().keysMoveSelection = false; // they walk

    selectionContext.enableSelectionHistory(false);
    selectionContext.device(engine::Runtime::Current().Find<ISelectionDevice>());
    if (auto* players = Game::PlayerManager::CurrentOrNone())
        Listen(players->onPlayerSpawned, [this](HumanoidController* self) { selectionContext.playerObject(self); });
    Listen(selectionContext.selectionCleared,
        []
        {
            if (ui())
                ui()->HideContextMenu();
        });
}

void GameInputEventHandler::OnDestroy()
{
    if (engine::Ui::exists())
        engine::Ui::Current().keysMoveSelection = true;
    BaseInputEventHandler::OnDestroy();
}

// --- Selecting

SelectionTarget GameInputEventHandler::SelectAt(Vector2 position)
{
    if (!selectionContext.device())
        return {};
    selectionContext.pointerPosition(position);
    return selectionContext.SelectNext(/*allowEmpty*/ true);
}

// What stands on a tile is meant, also where only the ground beside it was hit.
void GameInputEventHandler::SelectAndShowContextMenu(Vector2 position)
{
    if (!ui())
        return;
    SelectionTarget target = SelectAt(position);
    HumanoidController* self = Self();
    if (target.tile() && self)
        if (auto there = SelectionTarget::Of(self->worldMap()->GetObject(*target.tile(), "object")))
        {
            selectionContext.SetSelectedObject(there, position);
            target = there;
        }
    ui()->ShowContextMenu(target, position);
}

void GameInputEventHandler::select(const Context&)
{
    auto* zoom = Get<ZoomInput>();
    if (!isPointerOverUI() && !gesture.started && !(zoom && zoom->isPinching()))
        SelectAndShowContextMenu(input().pointerPosition());
}

// --- A click

void GameInputEventHandler::default_action(const Context&)
{
    if (!OwnCharacter() || isPointerOverUI() || dragsInMenu())
        return;
    const Vector2 position = input().pointerPosition();
    WalkInput::CheckDashOnMobile(position);
    const SelectionTarget target = forceMoveInputOn ? SelectionTarget() : SelectAt(position);
    if (!target || !ui() || !ui()->actionContext())
        return WalkInput::MoveTo(position);
    ui()->HideContextMenu(); // whose offers are others
    ui()->UpdateMousePointer(target);
    InvokeAction(ui()->actionContext()->DefaultAction(), ChosenBy::Key);
}

void GameInputEventHandler::force_move_mode(const Context& context)
{
    forceMoveInputOn = context.phase != InputPhase::Canceled;
    if (ui())
        ui()->forceMoveMode(forceMoveInputOn);
}

void GameInputEventHandler::swap_hands(const Context&)
{
    if (auto& commands = GameSession::Current().commands)
        commands->PlayerSwapHands();
}

void GameInputEventHandler::context_hint(const Context&)
{
    const SelectionTarget target = isPointerOverUI() ? SelectionTarget() : selectionContext.getObjectAtMousePosition();
    if (ui() && target.object())
        ui()->ShowInHintBook(target);
}

// --- A finger

void GameInputEventHandler::multi_purpose_press_touch(const Context& context)
{
    if (!input().touchscreenPresent)
        return;
    const Vector2 finger = input().primaryTouchPosition();
    if (context.phase == InputPhase::Started)
    {
        gesture = {.origin = finger, .active = !isPointerOverUI()};
        return;
    }
    if (gesture.started && ui() && ui()->isContextMenuOpen())
    {
        WalkInput::CheckDashOnMobile(gesture.origin);
        ui()->TriggerContextMenuByVector(finger - gesture.origin, /*trigger*/ true);
    }
    gesture = {};
}

// Also slowly.
bool GameInputEventHandler::isDragging() const
{
    return gesture.started ||
           (gesture.active && glm::distance(input().primaryTouchPosition(), gesture.origin) > trembling);
}

void GameInputEventHandler::pointer_update(const Context& context)
{
    constexpr float longestTap = 50; // pixels
    const Vector2 position = context.Value<Vector2>();
    if (!gesture.active)
    {
        if (selectionContext.device() && !isPointerOverUI())
            selectionContext.pointerPosition(position);
        return;
    }
    const Vector2 way = position - gesture.origin;
    auto* zoom = Get<ZoomInput>();
    if (zoom && zoom->isPinching())
    {
        if (std::exchange(gesture.started, false) && ui())
            ui()->HideContextMenu();
    }
    else if (gesture.started)
    {
        if (ui() && ui()->isContextMenuOpen())
            ui()->TriggerContextMenuByVector(way, /*trigger*/ false);
    }
    else if (auto* walk = Get<WalkInput>(); glm::length(way) > longestTap && !(walk && walk->isWalking()))
    {
        gesture.started = true;
        SelectAndShowContextMenu(gesture.origin);
    }
}

// --- Slots

void GameInputEventHandler::InvokeSlot(Slot slot)
{
    ContextController* offers = ui() ? ui()->actionContext() : nullptr;
    if (const ActionContext* action = offers ? offers->GetActionForInput(slot) : nullptr)
        InvokeAction(*action, ChosenBy::Key);
}

void GameInputEventHandler::InvokeOrShowSubmenu(Slot slot)
{
    ContextController* offers = ui() ? ui()->actionContext() : nullptr;
    if (!offers)
        return;
    if (slot >= Slot::CraftingAlternative1)
        return ui()->TryToActivateSubMenu(slot);
    const ActionContext* action = offers->GetActionForInput(slot);
    if (offers->HasMultipleActions(slot))
        ui()->ShowContextMenu(input().pointerPosition(), slot);
    else if (action && action->actionEnum == Game::PlayerAction::ChoosePortal)
        ui()->ShowPortalDestinations(input().pointerPosition(), slot);
    else
        InvokeSlot(slot);
}

void GameInputEventHandler::InvokeAction(const ActionContext& chosen, ChosenBy by)
{
    const ActionContext action = chosen; // closing the menu may end whoever holds it
    if (by == ChosenBy::Key && ui())
        ui()->ResetContextMenuRetryState();
    auto& commands = GameSession::Current().commands;
    if (!commands || action.disabled)
        return;
    ActionPerformer performer(*commands);
    performer.say = [](HumanoidController& speaker, const std::string& text)
    {
        if (ui())
            ui()->MakePlayerSayText(speaker, text);
    };
    if (performer.Perform(action) == ActionPerformer::Selection::Clear && selectionContext.device())
        selectionContext.ClearSelection();
}
