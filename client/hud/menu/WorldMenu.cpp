/*
 * Connects the world under the pointer with the context menu. The hovered context drives the key
 * hints and the pointer badge, while reopened and menuTarget hold what the menu was last opened
 * on. Changes of the player's status and of the map only set evaluate, and OnAfterFrame then
 * refreshes the contexts once. A choice from the menu goes to the input handler, and a failed
 * attempt reported back opens the menu again at the thing's present place. When the thing is
 * removed or taken, the menu closes.
 */
#include "client/hud/menu/WorldMenu.h"

#include "client/interaction/GameInputEventHandler.h"
#include "client/interaction/GameUi.h"
#include "client/interaction/ISideUI.h"
#include "client/interaction/InputShortcutManager.h"
#include "client/interaction/selection/PointerTarget.h"
#include "client/map/WorldMap.h"
#include "client/map/view/WorldViewer.h"
#include "client/objects/registry/InstanceManager.h"
#include "client/objects/registry/PlayerManager.h"
#include "client/services/GameSession.h"
#include "client/services/IPlayerService.h"
#include "client/services/ServiceLocator.h"
#include "client/session/services/ITribeService.h"
#include "engine/scene/Runtime.h"
#include "engine/ui/Ui.h"

using Game::PlayerAction;
using Game::PlayerManager;
using Game::ServiceLocator;

void WorldMenu::Describe(engine::Fields& fields)
{
    fields(NAMED(menu, badge, naming, helpLabels));
    fields.Optional(NAMED(labelToggle));
}

void WorldMenu::OnCreate()
{
    auto* tribe = ServiceLocator::Get<Game::Services::ITribeService>();
    auto* player = ServiceLocator::Get<Game::Services::IPlayerService>();
    hovered.SetServices(tribe, player);
    reopened.SetServices(tribe, player);

    Listen(menu->namingRequested,
        [this](const SelectionTarget& target)
        {
            menu->Hide();
            naming->Ask(target);
        });
    Listen(menu->closed, &WorldMenu::OnClosed);
    Listen(naming->named, [this](const ActionContext& action) { OnChosen(action); });

    PlayerManager& players = PlayerManager::Current();
    // The flag is only raised here, so many status changes within one frame cost a single
    // evaluation in OnAfterFrame.
    Listen(players.onSelfStatusChanged, [this](const auto&) { evaluate = true; });
    Listen(players.onActionFailed, &WorldMenu::OnActionFailed);
    Listen(Game::InstanceManager::Current().objectRemovedEvent, &WorldMenu::OnRemoved);
    if (auto* pointer = engine::Runtime::Current().Find<PointerTarget>())
        Listen(pointer->changed,
            [this](const SelectionTarget& target)
            {
                UpdateMousePointer(target);
                if (helpMode())
                    helpLabels->ShowHoverFor(target);
            });
    Listen(helpLabels->labelClicked, [this](const SelectionTarget& target, engine::Vector2 position)
        { ShowContextMenu(target, position, nullptr); });
    if (labelToggle)
        Listen(labelToggle->clicked, [this] { helpMode(!helpMode()); });
    // A change that names an object counts only if the menu was opened on that object, while one
    // without an object counts whenever the menu is open. The |= keeps a request that an earlier
    // event has made.
    if (auto* map = engine::Runtime::Current().Find<WorldMap>())
        Listen(map->mapTileChangeEvent, [this](ISelectableObject* changed, TilePosition)
            { evaluate |= changed ? changed == menuTarget.get() : menu->isOpen(); });
}

// --- What the pointer is on

PlayerAction WorldMenu::DefaultKind() const
{
    // Needs a self player, which UpdateMousePointer checks before it calls. A walk to an
    // impassable tile becomes None, so the badge doesn't promise a step that can't be taken; other
    // actions pass unchanged.
    const ActionContext& action = hovered.DefaultAction();
    HumanoidController* self = PlayerManager::Current().selfPlayer();
    const bool isWalk = action.actionEnum == PlayerAction::Move && action.selection;
    if (isWalk && !self->worldMap()->IsTilePassable(action.selection->gridPosition()))
        return PlayerAction::None;
    return action.actionEnum;
}

void WorldMenu::UpdateMousePointer(const SelectionTarget& target)
{
    HumanoidController* self = PlayerManager::Current().selfPlayer();
    // hovered must be updated before the badge is set, because DefaultKind reads its default
    // action. The key hints are set again only when the context has changed or asks for it through
    // forcePointerUpdate.
    const bool changed = hovered.Update(target.root(), self, GameSession::Current().actions);
    if (changed || hovered.forcePointerUpdate())
        if (auto* keys = GameUi<ActionUIController>())
            keys->SetVisibleActions(hovered, InputShortcutManager::Current());
    if (target && self)
        badge->Show(DefaultKind());
    else
        badge->Hide();
}

void WorldMenu::helpMode(bool on)
{
    // Without a self player the labels stay off even when on is true, which is why helpMode() is
    // asked again below instead of on.
    helpLabels->object().active(on && PlayerManager::Current().selfPlayer());
    if (helpMode())
        helpLabels->ShowHoverFor(hovered.currentTarget());
}

// --- The menu

void WorldMenu::ShowContextMenu(
    const SelectionTarget& target, engine::Vector2 screenPosition, ContextController* contextOverride)
{
    menuTarget = target;
    reopened.Update(menuTarget, PlayerManager::Current().selfPlayer(), GameSession::Current().actions);
    if (!target)
        return menu->Hide();
    auto* input = GameUi<GameInputEventHandler>(); // closes the menu when the selection ends
    if (input && !(input->selection().device()->selected() == target))
        input->selection().SetSelectedObject(target, screenPosition);
    // A freshly shown menu has no choice pending, so a late failure of an earlier action must not
    // reopen it.
    reopenOnFailure = false;
    menu->Show(menuTarget, contextOverride ? *contextOverride : reopened, screenPosition,
        [this](const ActionContext& action) { OnChosen(action); });
}

void WorldMenu::ShowContextMenu(engine::Vector2 screenPosition, InputAction openSubmenu)
{
    if (!menu->isOpen())
        ShowContextMenu(hovered.currentTarget(), screenPosition, nullptr);
    menu->ShowListUI(openSubmenu);
}

void WorldMenu::ShowPortalDestinations(engine::Vector2 screenPosition, InputAction slot)
{
    if (!menu->isOpen())
        ShowContextMenu(hovered.currentTarget(), screenPosition, nullptr);
    menu->ShowPortalDestinations(slot);
}

void WorldMenu::TriggerContextMenuByVector(engine::Vector2 way, bool trigger)
{
    using Drag = ContextMenuUIController::Drag;
    menu->TriggerByVector(way, trigger ? Drag::Ends : Drag::Goes);
}

void WorldMenu::OnChosen(const ActionContext& action)
{
    if (action.actionEnum == PlayerAction::ShowHints)
    {
        if (auto* panels = GameUi<ISideUI>())
            panels->ShowInHintBook(menuTarget);
        return;
    }
    // Set before the action is invoked, so a failure reported while the call is still running also
    // finds it.
    reopenOnFailure = true;
    if (auto* input = GameUi<GameInputEventHandler>())
        input->InvokeAction(action, GameInputEventHandler::ChosenBy::Menu);
}

// --- While the world changes

// In a hand, a vessel or a holder. People are carried and ride, and still are who they are.
static bool IsTaken(const IObject* thing) { return thing && thing->parent() && thing->layer() != "creature"; }

void WorldMenu::OnAfterFrame()
{
    // The flag is cleared before the work starts, so an event raised during it asks for another
    // pass in the next frame.
    if (!std::exchange(evaluate, false))
        return;
    HumanoidController* self = PlayerManager::Current().selfPlayer();
    const auto& actions = GameSession::Current().actions;
    UpdateMousePointer(SelectionTarget(hovered.currentTarget()));
    // A taken thing closes the menu first, and the check of isOpen below then keeps it from being
    // reopened.
    if (menu->isOpen() && IsTaken(menuTarget.object()))
        menu->Hide();
    if (menu->isOpen() && reopened.Update(reopened.currentTarget(), self, actions))
        Reopen();
}

void WorldMenu::Reopen()
{
    // ShowContextMenu assigns menuTarget while it still reads its target parameter, so it gets a
    // copy instead of a reference to the member.
    const SelectionTarget target = menuTarget;
    if (target)
        ShowContextMenu(target, WorldViewer::Current().GridToScreenPoint(target->gridPosition()), &reopened);
}

void WorldMenu::OnActionFailed(HumanoidController& actor, ActionFailureReason reason)
{
    // The exchange comes last in the condition, so failures of others or for other reasons leave
    // the flag set, and one choice reopens the menu at most once.
    if (actor.isSelfPlayer() && reason == ActionFailureReason::SUCCESS_RATE_NOOP &&
        std::exchange(reopenOnFailure, false))
        Reopen();
}

void WorldMenu::OnRemoved(uint64_t id)
{
    auto isGone = [&](const SelectionTarget& target) { return target.object() && target.object()->instanceId() == id; };
    if (menu->isOpen() && menu->current_context() && isGone(menu->current_context()->currentTarget()))
        menu->Hide();
    if (isGone(menuTarget))
    {
        menuTarget = nullptr;
        reopenOnFailure = false;
    }
}

// What it was open on isn't lit up any longer, unless something else has been selected meanwhile, or the pointer is on
// it: that may have moved over the menu, which the selection doesn't follow.
void WorldMenu::OnClosed()
{
    auto* input = GameUi<GameInputEventHandler>();
    if (!input)
        return;
    SelectionContext& selection = input->selection();
    if (selection.device()->selected() == menuTarget)
        selection.ClearSelection();
    selection.pointerPosition(engine::Ui::Current().input.pointerPosition());
}

void WorldMenu::ResetContextMenuRetryState()
{
    reopenOnFailure = false;
    menuTarget = nullptr;
    menu->Hide();
}
