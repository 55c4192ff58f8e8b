/*
 * Turns the situation in `now` into offers in the model: a rule checks what the hands, the body
 * and the target allow and, where that fits, calls Add with a slot, a kind, a selection and a
 * text. OfferOnTarget runs the rules in a fixed order, and an earlier one can cut the run short,
 * as feeding does for a carried actor and stacking does for the container rules. LoadOf and
 * ContentOf look through a holder or a container at the object inside, so that a rule can judge
 * that instead of the tool around it. Nothing is carried out here; the entries only describe what
 * may be chosen.
 */
#include "client/interaction/actions/ActionRules.h"

#include "client/contracts/IRidable.h"
#include "client/core/text/StringManager.h"
#include "client/interaction/actions/ActionStrings.h"
#include "client/objects/IEatable.h"
#include "client/objects/IGeoMarker.h"
#include "client/objects/ObjectUtils.h"
#include "client/objects/things/GenericHolderController.h"
#include "client/objects/things/HeatStationController.h"
#include "client/services/IPlayerService.h"
#include "client/session/services/ITribeService.h"

using Data::IContainable;
using Data::IContainer;
using Data::WearMode;

// --- Entries

ActionContext& ActionRules::Add(
    Slot slot, Kind kind, SelectionTarget selection, const IObject* preview, std::string description)
{
    ActionContext action;
    action.actionEnum = kind;
    action.selection = std::move(selection);
    // 0 stands for no preview, so callers may pass null.
    action.previewId = preview ? Data::StringManager::StringId(preview->fullName()) : 0;
    action.description = std::move(description);
    // Callers go on filling in the returned entry: OfferPicking sets previewStackCount,
    // OfferPortals adds subActions.
    return model.AddAction(slot, std::move(action));
}

// Gives null both for something that is no holder and for an empty holder, so callers fall back
// with `load ? load : held`.
IObject* LoadOf(IObject* holder)
{
    auto* found = As<GenericHolderController>(holder);
    return found && !found->empty() ? found->HeldItem() : nullptr;
}

// Null for an empty container, and also when the first item is no IObject, since the contents are
// only known as IContainable.
IObject* ContentOf(IObject* container)
{
    auto* found = As<IContainer>(container);
    return found && !found->empty() ? dynamic_cast<IObject*>(found->FirstItem(/*holdable*/ false)) : nullptr;
}

// --- On a target

void ActionRules::OfferOnTarget()
{
    HumanoidController& actor = now.actor;
    // A rider gets nothing from these rules; getting off is offered by OfferDismount, which is
    // asked separately.
    if (actor.isMounted())
        return;
    // Characters come first because the answer can end the whole run: a carried actor gets food
    // and medicine at most.
    if (auto* character = As<HumanoidController>(now.target); character && OfferOnCharacter(*character) == Continue::No)
        return;
    // A carried actor gets this far only when the target is no character, and then nothing is
    // offered.
    if (actor.isHeldByOther())
        return;
    if (now.target->layer() == "floor")
        OfferDrop();
    if (now.target != &actor)
        OfferPicking();
    OfferMounting();
    OfferHome();
    // When something held stacks onto the target, the container rules are left out. Otherwise a
    // target that is both a stack and a container would offer the same thing a second time, to be
    // put inside.
    if (OfferStacking() == Continue::Yes)
        if (auto* container = As<IContainer>(now.target))
            OfferContainer(*container);
    OfferHarvest(*now.target);
}

// --- Food, medicine and clothes

// What there is to eat in a hand: the thing itself, what a holder holds, or all that is in a bowl.
static IObject* FoodIn(IObject* held)
{
    if (IObject* load = LoadOf(held))
        held = load;
    // This comes after the look into the holder, so a bowl held by a holder is opened too. With
    // two or more things in it, the bowl itself is tested as food.
    if (auto* container = As<IContainer>(held); container && container->count() == 1)
        held = ContentOf(held);
    return As<Data::IEatable>(held) ? held : nullptr;
}

// Food with a foodValue above 0 needs a hungry eater, while food that only has foodHeat can be
// taken at any time. So a value of 0 with a heat of 0.5 passes without hunger, and a value of 0
// with a heat of 0 is refused.
static bool CanEat(const HumanoidController& eater, const Data::IEatable& food)
{
    const bool nourishes = food.foodValue() > 0;
    if (!food.eatable() || (!nourishes && std::abs(food.foodHeat()) < 1e-6f))
        return false;
    // The own character feeds itself; of the others only babies are fed, and only with food meant
    // for them.
    return (!nourishes || eater.IsHungry()) && (eater.isSelfPlayer() || (eater.isBaby() && food.babyFood()));
}

// False when somebody who is carried would feed others: then nothing else is offered either.
bool ActionRules::OfferFeeding(HumanoidController& character, IObject* food, Kind eat, Kind heal)
{
    auto* eatable = As<Data::IEatable>(food);
    // Having no food is no reason to stop, so the answer is true and the other rules go on.
    if (!eatable)
        return true;
    // Healing goes before eating: a wounded character is offered food that heals as medicine only,
    // even when it is hungry as well.
    if (character.isWounded() && eatable->healsWounds())
        Add(Slot::Top, heal, now.selection, food, ActionStrings::HealWound(*food));
    else if (CanEat(character, *eatable))
    {
        if (now.actor.isHeldByOther() && &character != &now.actor)
            return false;
        Add(Slot::Top, eat, now.selection, food, ActionStrings::Eat(*food));
    }
    return true;
}

ActionRules::Continue ActionRules::OfferOnCharacter(HumanoidController& character)
{
    IObject* food = FoodIn(now.mainHand());
    if (!OfferFeeding(character, food, Kind::Eat, Kind::HealWound))
        return Continue::No;
    // The same food in both hands is offered once, from the main hand.
    IObject* other = FoodIn(now.offHand());
    if (other && food && other->fullName() == food->fullName())
        other = nullptr;
    // The test for a carried actor stands after the call, so that food in the off hand is still
    // offered before everything else is cut off.
    if (!OfferFeeding(character, other, Kind::EatOffhand, Kind::HealWoundOffhand) || now.actor.isHeldByOther())
        return Continue::No;
    if (&character == &now.actor)
        OfferDressing();
    return Continue::Yes;
}

void ActionRules::OfferDressing()
{
    for (IObject* held : {now.mainHand(), now.offHand()})
    {
        auto* piece = As<Data::IWearable>(held);
        if (!piece || !piece->wearable())
            continue;
        // A piece with WearMode::NONE takes no place on the body, so nothing worn can be in its
        // way.
        auto* worn =
            piece->wearMode() == WearMode::NONE ? nullptr : As<Data::IWearable>(now.actor.clothing(piece->wearMode()));
        // An empty place or a removable piece lets the new one on; a piece that can't come off
        // blocks its place.
        if (!worn || worn->isRemovableFromBody())
            Add(Slot::UpperLeft, Kind::Wear, SelectionTarget::Of(held), held, ActionStrings::PutOnBody(*held));
    }
    // The selection is the worn piece itself, not the character that was pointed at, so each offer
    // names what comes off.
    for (WearMode place :
        {WearMode::HEAD, WearMode::BODY, WearMode::BOTTOM, WearMode::BAG, WearMode::FEET, WearMode::ARM})
    {
        IObject* worn = now.actor.clothing(place);
        auto* piece = As<Data::IWearable>(worn);
        if (piece && piece->isRemovableFromBody())
            Add(Slot::LowerLeft, Kind::RemoveClothing, SelectionTarget::Of(worn), worn,
                ActionStrings::RemoveFromBody(*worn));
    }
}

// --- Picking up, riding, the home of the tribe

void ActionRules::OfferPicking()
{
    // A holder must both not block the target and be able to hold it.
    auto canCarry = [&](IObject* held)
    {
        auto* holder = As<GenericHolderController>(held);
        return holder && !holder->BlockPick(now.target) && holder->CanHold(now.target);
    };
    auto fitsIntoHeld = [&]
    {
        auto* container = As<IContainer>(now.held());
        auto* thing = As<IContainable>(now.target);
        return container && thing && container->CanHold(*thing);
    };
    // A holder in either hand takes precedence: the kind is then HolderPick, even if the bare hand
    // or a held container would do as well.
    const bool byHolder = canCarry(now.held()) || canCarry(now.offHand());
    if (!byHolder && !now.target->holdableBySelfPlayer() && !fitsIntoHeld())
        return;

    const int count = ObjectUtils::GetStackOrSourceCount(*now.target);
    // Stacks, sources and containers are picked up whole from UpperLeft. That leaves UpperRight
    // for taking a single thing out of them, which OfferStacking and OfferContents put there.
    const bool isMany = ObjectUtils::GetIsStackOrSourceObject(*now.target) || As<IContainer>(now.target);
    Add(isMany ? Slot::UpperLeft : Slot::UpperRight, byHolder ? Kind::HolderPick : Kind::Pick,
        SelectionTarget::Of(now.target), now.target, ActionStrings::PickUp(*now.target, count))
        .previewStackCount = count;
}

void ActionRules::OfferMounting()
{
    auto* mount = As<Data::IRidable>(now.target);
    // An actor with a parent is already attached to something and can't mount anything else.
    if (mount && mount->ridable() && !now.actor.parent() && mount->hasEmptyRidingSlot())
        Add(Slot::UpperLeft, Kind::Mount, SelectionTarget::Of(now.target), now.target,
            ActionStrings::Mount(*now.target));
}

void ActionRules::OfferHome()
{
    if (!As<IGeoMarker>(now.target) || now.actor.parent() || !now.tribe)
        return;
    // The marker that is already the home can only be cleared, any other one can only be made the
    // home.
    if (now.tribe->spawnMarkerId() == now.target->instanceId())
        Add(Slot::LowerRight, Kind::RmvSpawnMarker, SelectionTarget::Of(now.target), now.target,
            ActionStrings::RmvSpawnMarker());
    else
        Add(Slot::UpperRight, Kind::SetSpawnMarker, SelectionTarget::Of(now.target), now.target,
            ActionStrings::SetSpawnMarker(*now.target));
}

// --- Stacks

ActionRules::Continue ActionRules::OfferStacking()
{
    auto* stack = As<IStackableData>(now.target);
    // Yes here means that there is no stack to deal with, so the container rules may follow.
    if (!stack || !stack->IsStackable() || !SelectionTarget::Of(now.target))
        return Continue::Yes;
    auto* holder = As<GenericHolderController>(now.held());
    // Taking one piece needs at least two in the stack; a stack of one is left to OfferPicking.
    if (stack->GetCurrStackCount() > 1 && (!holder || !holder->BlockPick(now.target)))
        Add(Slot::UpperRight, holder ? Kind::HolderGet : Kind::ContainerGet, SelectionTarget::Of(now.target),
            now.target, ActionStrings::PickUp(*now.target, 1));
    // Both hands are asked before the answers are joined. Written as one `||` expression, a match
    // in the main hand would keep the off hand from being offered.
    const bool main = OfferPutOnStack(
        now.mainHand(), *stack, Slot::LowerRight, {.fromHolder = Kind::HolderPut, .thing = Kind::ContainerPut});
    const bool off = OfferPutOnStack(now.offHand(), *stack, Slot::LowerLeft,
        {.fromHolder = Kind::HolderPutOffhand, .thing = Kind::ContainerPutOffhand});
    return main || off ? Continue::No : Continue::Yes;
}

// Loaded containers don't stack, whichever side they are on: a full basket goes onto no pile of
// empty ones, even though the names are equal.
static bool AreStackable(IObject* item, IObject* target)
{
    auto isLoaded = [](IObject* object)
    {
        auto* container = As<IContainer>(object);
        return container && !container->empty();
    };
    return item && item->fullName() == target->fullName() && !isLoaded(item) && !isLoaded(target);
}

// Whether the two are of a kind, also when the whole stack that is held has no room.
bool ActionRules::OfferPutOnStack(IObject* held, const IStackableData& stack, Slot slot, PutKinds kinds)
{
    IObject* load = LoadOf(held);
    IObject* item = load ? load : held;
    // A full stack answers false, so that the container rules still get their turn.
    if (stack.GetCurrStackCount() >= stack.GetMaxStackCount() || !AreStackable(item, now.target))
        return false;
    auto* counted = As<IStackableData>(item);
    // With 8 of 10 on the stack, 2 held pieces make 10 and are offered. 3 would make 11 and are
    // not, yet the answer stays true because the two are of a kind.
    if (counted && counted->GetCurrStackCount() + stack.GetCurrStackCount() <= stack.GetMaxStackCount())
        Add(slot, load ? kinds.fromHolder : kinds.thing, SelectionTarget::Of(now.target), item,
            ActionStrings::AddToStack(*item));
    return true;
}

// --- Containers

// Whether the character wears something that could change places with what lies in the container.
static bool HasClothesFor(const HumanoidController& actor, const IContainer& container)
{
    // A piece counts only if it can come off the body and the container would take it.
    return std::ranges::any_of(
        std::array{WearMode::HEAD, WearMode::BODY, WearMode::BOTTOM, WearMode::ARM, WearMode::FEET, WearMode::BAG},
        [&](WearMode place)
        {
            IObject* worn = actor.clothing(place);
            auto* piece = As<Data::IWearable>(worn);
            auto* thing = As<IContainable>(worn);
            return piece && thing && piece->isRemovableFromBody() && container.CanHold(*thing);
        });
}

void ActionRules::OfferContainer(IContainer& container)
{
    if (!container.empty() && container.allowWithdraw())
        OfferContents(container);
    OfferPutInto(container, now.mainHand(), Slot::LowerRight,
        {.fromHolder = Kind::HolderPut, .thing = Kind::ContainerPut, .fluid = Kind::WaterPut});
    OfferPutInto(container, now.offHand(), Slot::LowerLeft,
        {.fromHolder = Kind::HolderPutOffhand, .thing = Kind::ContainerPutOffhand, .fluid = Kind::WaterPutOffhand});
    // An empty container is still worth a swap when it could take something that is worn.
    if (container.allowSwapClothes() && (!container.empty() || HasClothesFor(now.actor, container)))
        Add(Slot::Top, Kind::SwapClothings, SelectionTarget::Of(now.target), now.target, ActionStrings::SwapClothes());
}

void ActionRules::OfferContents(IContainer& container)
{
    // A fluid can't be lifted out, so it is only offered to a vessel in the main hand, and the
    // search through single items is skipped.
    if (container.CurrentContentIsVolume())
    {
        auto* vessel = As<IContainer>(now.mainHand());
        IObject* content = ContentOf(now.target);
        if (vessel && content && container.CanTransferTo(*vessel))
            Add(Slot::UpperRight, Kind::WaterGet, now.selection, content,
                ActionStrings::FillFromTarget(*content, *now.target));
        return;
    }
    const bool givesHeat = As<HeatStationController>(now.target);
    // The set keeps views and not copies, so it relies on the names living on in the objects
    // during the loop.
    std::set<std::string_view> offered; // things of a kind are offered once
    for (IContainable* thing : container.items())
    {
        auto* item = dynamic_cast<IObject*>(thing);
        // Only what sits directly in the target counts.
        if (!item || item->parent() != now.target)
            continue;
        if (Kind way = WayToTake(*item); way != Kind::None)
        {
            // A further thing of a kind is skipped altogether, its harvest included. One that
            // can't be taken never enters the set, so its harvest is still offered below.
            if (!offered.insert(item->fullName()).second)
                continue;
            Add(Slot::UpperRight, way, SelectionTarget::Of(item), item,
                ActionStrings::GetFromContainer(*item, *now.target));
        }
        if (!givesHeat)
            OfferHarvest(*item);
    }
}

// Tries the ways in order of preference: a holder in either hand, then a held container or the
// bare hand. What fits none of these can still be taken out and dropped if its content type is
// Item; anything else stays where it is.
ActionRules::Kind ActionRules::WayToTake(IObject& item) const
{
    auto* thing = As<IContainable>(&item);
    auto holds = [&](IObject* hand)
    {
        auto* holder = As<GenericHolderController>(hand);
        return holder && holder->CanHold(&item);
    };
    auto contains = [&](IObject* hand)
    {
        auto* container = As<IContainer>(hand);
        return container && thing && container->CanHold(*thing);
    };
    if (holds(now.mainHand()) || holds(now.offHand()))
        return Kind::HolderGet;
    if (contains(now.mainHand()) || contains(now.offHand()) || item.holdableBySelfPlayer())
        return Kind::ContainerGet;
    return thing && thing->contentType() == Data::ContentType::Item ? Kind::ContainerGetAndDrop : Kind::None;
}

// Called once for each hand, but the catalogue is asked about both hands together, so a heating
// action found there stops the offers of both. It needs now.actions to be set, which
// ContextController::Update checks before it asks for offers.
void ActionRules::OfferPutInto(IContainer& container, IObject* held, Slot slot, PutKinds kinds)
{
    using Data::Actions::UserAction;
    if (!held)
        return;
    // A fire is lit and food is heated by what the catalogue offers.
    for (const auto& action : now.actions->GetCreateActions(now.mainHand(), now.offHand(), now.target))
        if (action->action() == UserAction::HeatUp || action->action() == UserAction::DepositHeldHeatSource)
            return;

    IObject* load = LoadOf(held);
    IObject* item = load ? load : held;
    auto* vessel = As<IContainer>(item);
    auto* thing = As<IContainable>(item);
    // Pouring goes before putting in: a vessel that can transfer its content is not offered as a
    // thing to lay inside, even when it would fit.
    if (vessel && vessel->CanTransferTo(container))
    {
        if (auto* fluid = vessel->FirstItem(/*holdable*/ false))
            Add(slot, kinds.fluid, now.selection, now.target, ActionStrings::PourFluid(*fluid, container));
    }
    else if (thing && container.CanHold(*thing))
        Add(slot, load ? kinds.fromHolder : kinds.thing, now.selection, item, ActionStrings::PutIn(*item, *now.target));
}

// --- Giving away

void ActionRules::OfferDrop()
{
    auto add = [&](Slot slot, Kind kind, IObject& item)
    {
        const int count = ObjectUtils::GetStackCount(item);
        Add(slot, kind, now.selection, &item, ActionStrings::Drop(item, count)).previewStackCount = count;
    };
    // A loaded holder in the main hand offers its load and nothing more; neither the holder itself
    // nor the off hand is offered for dropping.
    if (IObject* load = LoadOf(now.mainHand()))
        return add(Slot::LowerRight, Kind::HolderDrop, *load);
    if (IObject* item = now.mainHand())
        add(Slot::LowerRight, Kind::Drop, *item);
    if (IObject* item = now.offHand())
        add(Slot::LowerLeft, Kind::DropOffhand, *item);
}

// --- Dismounting and travelling

void ActionRules::OfferDismount()
{
    Add(Slot::LowerRight, Kind::Dismount, now.selection, now.actor.parent(), ActionStrings::Dismount());
}

void ActionRules::OfferPortals(const IObject& from)
{
    // One of the portals is the one departed from, so with fewer than two there is nowhere to go.
    if (!now.tribe || !now.player || now.tribe->portals().size() < 2)
        return;
    const int cost = now.player->currEnv().teleportSPCost;
    // With a cost of 10, 10 soul points are enough and 9 are not. Ways that can't be paid for are
    // still listed, but disabled.
    const bool disabled = now.player->soulPoints() < cost;
    // This reference points into the model, so nothing else may be added to the model while the
    // ways are filled in.
    auto& choice = Add(Slot::UpperLeft, Kind::ChoosePortal, SelectionTarget::Of(now.target), now.target,
        ActionStrings::ChoosePortal());
    for (const Game::PortalInfo& portal : now.tribe->portals())
        if (portal.id != from.instanceId())
        {
            ActionContext& way = choice.subActions.emplace_back();
            way.actionEnum = Kind::UsePortal;
            way.selection = choice.selection;
            // The destination travels as a bare id, while the selection remains the portal
            // departed from.
            way.rawTargetId = portal.id;
            way.disabled = disabled;
            way.previewId = Data::StringManager::StringId("__goto_" + portal.state);
            way.description = ActionStrings::UsePortal(portal.name, cost, disabled);
        }
}
