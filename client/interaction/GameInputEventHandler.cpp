/*
 * Turns the actions of the map "player actions" into selections, menus, walks and commands to the
 * server. A click selects what is under the pointer and runs the default action of the menu's
 * context, or walks there when nothing is hit; slot keys look up their action in that same
 * context. Both ways end in InvokeAction, which stops the walk and hands the action to
 * ActionPerformer. The touch handlers share the gesture: a press fills it, moving far enough opens
 * the menu, and lifting the finger triggers the slot and empties it. While the gesture is taken,
 * clicks and the select action are ignored.
 */
#include "client/interaction/GameInputEventHandler.h"

#include "client/interaction/GameUi.h"
#include "client/interaction/IContextMenu.h"
#include "client/interaction/ISideUI.h"
#include "client/interaction/ISpeech.h"
#include "client/interaction/WalkInput.h"
#include "client/interaction/actions/ActionPerformer.h"
#include "client/interaction/actions/ContextController.h"
#include "client/interaction/selection/PointerTarget.h"
#include "client/map/Tile.h"
#include "client/map/WorldMap.h"
#include "client/map/view/WorldViewer.h"
#include "client/objects/people/HumanoidController.h"
#include "client/objects/registry/PlayerManager.h"
#include "client/services/GameSession.h"
#include "client/session/OwnCharacter.h"
#include "engine/scene/Runtime.h"
#include "engine/ui/Ui.h"

using Handler = GameInputEventHandler;
using engine::InputPhase;

static IContextMenu* Menu() { return GameUi<IContextMenu>(); }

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
    // These four go through InvokeOrShowSubmenu, since a slot may hold several actions or a choice
    // of portals; the lower right one above runs its action directly.
    for (auto [action, slot] : {std::pair("context_upper_right", Slot::ContextMenuUpperRight),
             std::pair("context_upper_left", Slot::ContextMenuUpperLeft),
             std::pair("context_lower_left", Slot::ContextMenuLowerLeft),
             std::pair("context_top", Slot::ContextMenuTop)})
        Callback(action, Performed, [this, slot = slot] { InvokeOrShowSubmenu(slot); });
    // Entry 0 is bound to crafting_alternative_1 and entry 8 to crafting_alternative_9. The slot
    // is counted on from CraftingAlternative1, so those enumerators must stay consecutive.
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
            if (Menu())
                Menu()->HideContextMenu();
        });
}

void GameInputEventHandler::OnDestroy()
{
    // The interface may be gone already when this object is destroyed, and then there is no
    // setting to give back.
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
    if (!Menu())
        return;
    SelectionTarget target = SelectAt(position);
    HumanoidController* self = Game::PlayerManager::Self();
    if (target.tile() && self)
        if (auto there = SelectionTarget::Of(self->worldMap()->GetObject(*target.tile(), "object")))
        {
            selectionContext.SetSelectedObject(there, position);
            target = there;
        }
    Menu()->ShowContextMenu(target, position);
}

void GameInputEventHandler::select(const Context&)
{
    if (!isPointerOverUI() && !isTaken())
        SelectAndShowContextMenu(input().pointerPosition());
}

// The next step by a held key would call the deed off.
void GameInputEventHandler::EndWalk()
{
    if (auto* walk = Get<WalkInput>())
        walk->StopMovement();
}

// --- A click

void GameInputEventHandler::default_action(const Context&)
{
    if (!OwnCharacter() || isPointerOverUI() || isTaken())
        return;
    EndWalk();
    const Vector2 position = input().pointerPosition();
    WalkInput::CheckDashOnMobile(position);
    // In forced move mode nothing is selected, so the empty target leads into the walk below, as
    // does a click that hits nothing.
    const SelectionTarget target = forceMoveInputOn ? SelectionTarget() : SelectAt(position);
    if (!target || !Menu() || !Menu()->actionContext())
        return WalkInput::MoveTo(position);
    Menu()->HideContextMenu(); // whose offers are others
    // With the menu closed the context is that of the pointer, so the pointer has to be on the
    // target before DefaultAction is asked for.
    Menu()->UpdateMousePointer(target);
    InvokeAction(Menu()->actionContext()->DefaultAction(), ChosenBy::Key);
}

void GameInputEventHandler::force_move_mode(const Context& context)
{
    forceMoveInputOn = context.phase != InputPhase::Canceled;
    if (Menu())
        Menu()->forceMoveMode(forceMoveInputOn);
}

void GameInputEventHandler::swap_hands(const Context&)
{
    if (auto& commands = GameSession::Current().commands)
        commands->PlayerSwapHands();
}

void GameInputEventHandler::context_hint(const Context&)
{
    auto* pointer = Get<PointerTarget>();
    auto* panels = GameUi<ISideUI>();
    if (panels && pointer && pointer->current().object())
        panels->ShowInHintBook(pointer->current());
}

// --- A finger

void GameInputEventHandler::multi_purpose_press_touch(const Context& context)
{
    if (!input().touchscreenPresent)
        return;
    const Vector2 finger = input().primaryTouchPosition();
    if (context.phase == InputPhase::Started)
    {
        // A press on the interface is recorded but stays inactive, so moving on from there opens
        // no menu. Naming only two members also resets started and zooms.
        gesture = {.origin = finger, .active = !isPointerOverUI()};
        return;
    }
    if (gesture.started && Menu() && Menu()->isContextMenuOpen())
    {
        WalkInput::CheckDashOnMobile(gesture.origin);
        Menu()->TriggerContextMenuByVector(finger - gesture.origin, /*trigger*/ true);
    }
    gesture = {};
}

void GameInputEventHandler::BeginZoom()
{
    if (gesture.started && Menu())
        Menu()->HideContextMenu();
    // Everything else is reset, active included, so pointer_update opens no menu during the zoom,
    // and isTaken holds off clicks until the gesture is replaced.
    gesture = {.zooms = true};
}

bool GameInputEventHandler::isDragging() const
{
    // From (100, 100) to (109, 112) is exactly 15 and no drag yet; to (112, 116) it is 20, which
    // counts as one.
    return gesture.active && glm::distance(input().primaryTouchPosition(), gesture.origin) > trembling;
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
    // The menu is opened once per gesture. A way of (30, 40) is 50 long and not enough; (36, 48)
    // is 60 and opens it, unless a walk is under way. Later moves at most point at a slot.
    if (gesture.started)
    {
        if (Menu() && Menu()->isContextMenuOpen())
            Menu()->TriggerContextMenuByVector(way, /*trigger*/ false);
    }
    else if (auto* walk = Get<WalkInput>(); glm::length(way) > longestTap && !(walk && walk->isWalking()))
    {
        gesture.started = true;
        // Selects at the origin and not where the finger has got to by now, so that the thing
        // first touched is the one meant.
        SelectAndShowContextMenu(gesture.origin);
    }
}

// --- Slots

void GameInputEventHandler::InvokeSlot(Slot slot)
{
    ContextController* offers = Menu() ? Menu()->actionContext() : nullptr;
    if (const ActionContext* action = offers ? offers->GetActionForInput(slot) : nullptr)
        InvokeAction(*action, ChosenBy::Key);
}

void GameInputEventHandler::InvokeOrShowSubmenu(Slot slot)
{
    ContextController* offers = Menu() ? Menu()->actionContext() : nullptr;
    if (!offers)
        return;
    // Relies on the order of the enumerators: whatever is numbered from CraftingAlternative1 on is
    // taken for an entry of a submenu, so an ordinary slot has to come before it.
    if (slot >= Slot::CraftingAlternative1)
        return Menu()->TryToActivateSubMenu(slot);
    const ActionContext* action = offers->GetActionForInput(slot);
    if (offers->HasMultipleActions(slot))
        Menu()->ShowContextMenu(input().pointerPosition(), slot);
    else if (action && action->actionEnum == Game::PlayerAction::ChoosePortal)
        Menu()->ShowPortalDestinations(input().pointerPosition(), slot);
    else
        InvokeSlot(slot);
}

void GameInputEventHandler::InvokeAction(const ActionContext& chosen, ChosenBy by)
{
    const ActionContext action = chosen; // closing the menu may end whoever holds it
    EndWalk();
    // Only a key resets the menu here; a choice made in the menu leaves it as it is.
    if (by == ChosenBy::Key && Menu())
        Menu()->ResetContextMenuRetryState();
    auto& commands = GameSession::Current().commands;
    // A disabled action ends here, after the walk has been stopped and, for a key, the menu reset.
    if (!commands || action.disabled)
        return;
    ActionPerformer performer(*commands);
    performer.say = [](HumanoidController& speaker, const std::string& text)
    {
        if (auto* speech = GameUi<ISpeech>())
            speech->MakePlayerSayText(speaker, text);
    };
    if (performer.Perform(action) == ActionPerformer::Selection::Clear && selectionContext.device())
        selectionContext.ClearSelection();
}
