/*
 * Keeps the offers in step with what the player points at and chooses from them what a click or a
 * key will do. Update compares the situation with the one seen last and, only when something has
 * changed, empties the offers and has ActionRules fill them again. The choosing methods just read
 * the result, so Update has to run before them, and what they return should not be kept beyond the
 * next Update. When nothing offered suits a click, the answer is to move.
 */
#include "client/interaction/actions/ContextController.h"

#include "client/core/settings/GlobalSettingsManager.h"
#include "client/interaction/actions/ActionRules.h"
#include "client/map/WorldMap.h"
#include "client/objects/IGeoMarker.h"
#include "client/session/services/ITribeService.h"

using Data::WearMode;
using Game::PlayerAction;
using Slot = ActionSlot;

ContextController::ContextController() { move.actionEnum = PlayerAction::Move; }

void ContextController::SetServices(
    const Game::Services::ITribeService* tribeService, const Game::Services::IPlayerService* playerService)
{
    tribe = tribeService;
    player = playerService;
}

// --- Looking

bool ContextController::Update(const SelectionTarget& target, HumanoidController* actor,
    const std::shared_ptr<const Game::IActionProvider>& provider)
{
    // Without a new provider the earlier one stays in use.
    if (provider)
        actions = provider;
    if (!target || !actor || actor->isDead())
    {
        selected = {};
        neverLooked = true; // the same target is offered anew when it comes back
        // True only if there was something to clear, so a caller hears once that the offers are
        // gone and not on every further call.
        return Clear();
    }
    if (!UpdateState(target, *actor))
        return false;
    selected = target;
    Clear();
    // Set even when nothing is offered, because DefaultAction falls back on it.
    move.selection = target;
    // A baby gets no offers, only the move.
    if (!actor->isBaby() && actions)
        Offer(target, *actor);
    return true;
}

bool ContextController::Clear()
{
    const bool offered = !offers.Empty();
    offers.Clear();
    return offered;
}

// The state is compared as well as the object, because a thing can change what it offers while it
// stays the same object.
bool ContextController::Seen::LookAt(IObject* now)
{
    std::string nowState = now ? now->state() : "";
    if (object == now && state == nowState)
        return false;
    object = now;
    state = std::move(nowState);
    return true;
}

// What lies on a floor is meant rather than the floor, and what a wall stands on when there is no wall.
static IObject* ActedOn(ISelectableObject& selection, WorldMap* map)
{
    IObject* object = selection.obj();
    // With nothing selected the tile is searched as if an object were meant, and the floor is the
    // answer when there is none.
    const std::string& layer = object ? object->layer() : "object";
    // Creatures are taken as they are and not looked up by tile.
    if (layer == "creature" || !map)
        return object;
    const TilePosition tile = selection.gridPosition();
    if (layer == "floor")
    {
        IObject* above = map->GetObject(tile, "object");
        return above ? above : object;
    }
    IObject* there = map->GetObject(tile, layer);
    return there ? there : map->GetFloor(tile);
}

bool ContextController::UpdateState(const SelectionTarget& target, const HumanoidController& actor)
{
    IObject* main = actor.heldObject();
    IObject* off = actor.heldObjectBackHand();
    actedOn = ActedOn(*target.get(), actor.worldMap());
    // Everything the rules depend on is listed, loads and contents too: filling a held basket
    // leaves the held object the same. Each place is compared with the same place of the last
    // call, so the order must stay fixed and the count must agree with seenObjects.
    const std::array<IObject*, seenObjects> now{target.object(), actedOn.get(), actor.parent(), main, LoadOf(main),
        ContentOf(main), off, LoadOf(off), ContentOf(off), actor.clothing(WearMode::HEAD),
        actor.clothing(WearMode::BODY), actor.clothing(WearMode::BOTTOM), actor.clothing(WearMode::BAG),
        actor.clothing(WearMode::FEET), actor.clothing(WearMode::ARM)};
    // Making a marker the home changes its offer from setting to clearing without changing the
    // object, so it is watched separately.
    const bool isHome = tribe && target.object() && tribe->spawnMarkerId() == target.object()->instanceId();

    // Joined with `|=` and not `||`, so that every remembered value is brought up to date.
    // Stopping at the first change would leave the others old and report them again on the next
    // call.
    bool changed = std::exchange(neverLooked, false);
    for (size_t i = 0; i < now.size(); i++)
        changed |= seen[i].LookAt(now[i]);
    changed |= std::exchange(seenTile, target.tile()) != target.tile();
    changed |= std::exchange(wasHome, isHome) != isHome;
    changed |= seenMap != actor.worldMap();
    seenMap = actor.worldMap();
    return changed;
}

void ContextController::Offer(const SelectionTarget& target, HumanoidController& actor)
{
    const Situation now{.actor = actor,
        .selection = target,
        .target = actedOn.get(),
        .actions = actions.get(),
        .tribe = tribe,
        .player = player};
    ActionRules rules{now, offers};
    if (!now.target)
        rules.OfferOnGround();
    else if (!actor.isMountedAsDriver())
    {
        rules.OfferOnTarget();
        rules.OfferMaking();
    }
    // Getting off is offered only when pointing at the floor or at nothing, so that it doesn't mix
    // with what a target offers.
    if (actor.isMounted() && (!target.object() || target.object()->layer() == "floor"))
        rules.OfferDismount();
    auto* marker = As<IGeoMarker>(now.target);
    // Portals are for those on foot and for the driver; somebody who is merely carried along can't
    // choose one.
    if (marker && marker->isPortal() && (!actor.parent() || actor.isMountedAsDriver()))
        rules.OfferPortals(*marker);
}

// --- Choosing from what is offered

static PlayerAction KindOf(const ActionContext* action) { return action ? action->actionEnum : PlayerAction::None; }
// An empty slot counts as None, so listing None among the kinds covers a null action as well.
static bool IsOneOf(const ActionContext* action, std::initializer_list<PlayerAction> kinds)
{
    return std::find(kinds.begin(), kinds.end(), KindOf(action)) != kinds.end();
}

const ActionContext& ContextController::DefaultAction() const
{
    using Data::Actions::UserAction;
    const bool firstClickActs = GlobalSettingsManager::Current().LMBOption() != 0;

    if (const ActionContext* top = offers.GetAction(Slot::Top); KindOf(top) != PlayerAction::None)
    {
        // From the catalogue only hunting is done by a plain click. Of the other Top actions,
        // taking off clothes never is, and swapping them only when the first click is set to act.
        if (top->actionDefinition ? top->actionDefinition->action() == UserAction::Hunting
                                  : !IsOneOf(top, {PlayerAction::RemoveClothing}) &&
                                        (firstClickActs || !IsOneOf(top, {PlayerAction::SwapClothings})))
            return *top;
    }
    if (firstClickActs)
    {
        const ActionContext* take = offers.GetAction(Slot::UpperRight);
        // These kinds are passed over here and have to be chosen deliberately; the search goes on
        // in UpperLeft and ends with the move.
        if (!IsOneOf(take, {PlayerAction::None, PlayerAction::SetSpawnMarker, PlayerAction::ContainerGetAndDrop}))
            return *take;
        const ActionContext* takeWhole = offers.GetAction(Slot::UpperLeft);
        if (!IsOneOf(takeWhole, {PlayerAction::None, PlayerAction::ChoosePortal}))
            return *takeWhole;
    }
    return move;
}

const ActionContext* ContextController::GetPickAction() const
{
    // UpperRight is asked first, so a single piece is preferred to the whole stack or container.
    for (Slot slot : {Slot::UpperRight, Slot::UpperLeft})
        if (const ActionContext* action = offers.GetAction(slot);
            IsOneOf(action, {PlayerAction::Pick, PlayerAction::ContainerGet, PlayerAction::ContainerGetAndDrop,
                                PlayerAction::PickupBaby, PlayerAction::HolderPick, PlayerAction::HolderGet,
                                PlayerAction::WaterGet}))
            return action;
    return nullptr;
}

const ActionContext* ContextController::GetBiomeAction() const
{
    // The first entry names std::pair to give the list its type. The order decides when several
    // slots match.
    for (auto [slot, kind] : {std::pair(Slot::Top, PlayerAction::Use), {Slot::UpperRight, PlayerAction::WaterHarvest},
             {Slot::LowerRight, PlayerAction::UseAsPour}})
        if (const ActionContext* action = offers.GetAction(slot); KindOf(action) == kind)
            return action;
    return nullptr;
}

const ActionContext* ContextController::GetModificationAction() const
{
    // Whatever is at the Top wins; the other slots count only with the kinds listed.
    if (const ActionContext* top = offers.GetAction(Slot::Top); KindOf(top) != PlayerAction::None)
        return top;
    for (auto [slot, kind] :
        {std::pair(Slot::UpperRight, PlayerAction::ResourceGet), {Slot::UpperRight, PlayerAction::UseAsPick},
            {Slot::LowerRight, PlayerAction::WaterPut}, {Slot::LowerLeft, PlayerAction::WaterPutOffhand}})
        if (const ActionContext* action = offers.GetAction(slot); KindOf(action) == kind)
            return action;
    return nullptr;
}

bool ContextController::IsTargetHintable() const
{
    auto* character = As<HumanoidController>(actedOn.get());
    return !character || character->isNPCOnlyCharacter();
}

ActionSlot ContextController::InputToIndex(Input input)
{
    switch (input)
    {
        case Input::ContextMenuLowerLeft: return Slot::LowerLeft;
        case Input::ContextMenuLowerRight: return Slot::LowerRight;
        case Input::ContextMenuUpperLeft: return Slot::UpperLeft;
        case Input::ContextMenuUpperRight: return Slot::UpperRight;
        case Input::ContextMenuTop: return Slot::Top;
        // Only the five menu inputs have a slot, so callers must sort out all others beforehand.
        default: throw std::out_of_range("input");
    }
}
