/*
 * Carries the server's update records over to the views. Each Apply finds or creates its view by
 * id, sets its place and values, and claims by id the objects it holds, wears or contains. Tiles
 * go through the map, while an object inside another is placed by the record of its owner. The
 * MessageContext passed along keeps the instances that have no place yet: losing a place adds a
 * view there, and a tile or an owner that takes it in removes it.
 */
#include "client/objects/changes/WorldChanges.h"

#include "client/contracts/IdentifierUtils.h"
#include "client/map/WorldMap.h"
#include "client/objects/ObjectUtils.h"
#include "client/objects/animals/AnimalController.h"
#include "client/objects/containers/GenericContainerController.h"
#include "client/objects/containers/GenericFluidController.h"
#include "client/objects/people/HumanoidController.h"
#include "client/objects/registry/PlayerManager.h"
#include "client/objects/things/GenericHolderController.h"
#include "client/objects/things/GenericObjectController.h"
#include "client/objects/things/HeatStationController.h"
#include "client/objects/things/ObjectTeleporterController.h"
#include "client/objects/things/ProgressiveCreationContextController.h"
#include "client/objects/things/TribeAccessorController.h"
#include "client/protocol/broker/MessageContext.h"
#include "engine/base/Log.h"

using namespace Protocol::Changes;

template <typename View>
View* WorldChanges::ViewFor(const InstanceUpdate& update)
{
    // The type of this pointer tells GetOrCreateInstance which kind of view is wanted. Callers
    // have to check for null.
    View* view = nullptr;
    ObjectUtils::GetOrCreateInstance(update.instanceId, update.typeName, &map, view);
    return view; // none: what can't be shown is left out, the rest of the commit goes on
}

static bool IsInside(const IObject& object, const IObject& outer)
{
    // The walk starts at the object itself, so an object counts as inside itself. For a berry in a
    // basket that a person holds it goes berry, basket, person.
    const IObject* place = &object;
    while (place && place != &outer)
        place = place->parent();
    return place || object.gameObject()->IsBelow(*outer.gameObject()); // who was let go may still hang in a hand
}

static int LevelsAbove(const engine::SceneObject& object)
{
    return object.parent() ? 1 + LevelsAbove(*object.parent()) : 0;
}

static int LevelsBelow(const engine::SceneObject& object)
{
    // Counts the longest branch only: a child that has a child of its own gives 2, however many
    // others lie beside them.
    int levels = 0;
    for (auto& child : object.children())
        levels = std::max(levels, 1 + LevelsBelow(*child));
    return levels;
}

// Whoever visits a tree goes down one call a level, so a thing in a thing in a thing has an end.
static bool IsTooDeep(const IObject& owner, const IObject& thing)
{
    constexpr int mostLevels = 200; // a person with a full basket in his hand has some 20
    // An owner with 150 levels above it refuses a thing with 50 below it, but takes one with 49.
    return LevelsAbove(*owner.gameObject()) + LevelsBelow(*thing.gameObject()) >= mostLevels;
}

// The view of an object that its owner takes in; its place is known with that. Whatever holds, wears, contains or
// carries something gets it here, so here is where nothing gets into itself, nor too deep into others.
template <typename T>
static T* Claim(uint64_t id, const IObject& owner, MessageContext& context)
{
    // Only finds, never creates: an id without a view gives null, and so does a view that isn't a
    // T.
    auto* thing = Game::InstanceManager::Current().Find<IObject>(id);
    T* found = thing ? thing->As<T>() : nullptr;
    if (!found)
        return nullptr;
    // Checked before the thing leaves the dangling ones, so a refused thing stays among them if it
    // was there.
    if (IsInside(owner, *thing) || IsTooDeep(owner, *thing))
    {
        engine::Log::Error("The object {} can't be inside itself, nor that deep in others", id);
        return nullptr;
    }
    context.RemoveDanglingInstance(id);
    return found;
}

template <typename T>
static std::vector<T*> ClaimAll(const std::vector<uint64_t>& ids, const IObject& owner, MessageContext& context)
{
    // The result has the length and order of the ids, with null where a claim failed, so whoever
    // receives it must expect gaps.
    std::vector<T*> found;
    found.reserve(ids.size());
    for (uint64_t id : ids)
        found.push_back(Claim<T>(id, owner, context));
    return found;
}

// --- Places

void WorldChanges::UpdateParent(IObject& obj, uint64_t parentId, MessageContext& context)
{
    // A parent id is read in three ways: as a tile, as a known object, or as neither. In the last
    // case the view has nowhere to be, so it is detached, noted as dangling and taken off the map.
    if (TryAddToMap(obj, parentId, context))
        return;
    if (Game::InstanceManager::Current().Find(parentId)) // whose own record says where it is there
        return;
    obj.parent(nullptr);
    context.AddDanglingInstance(obj);
    map.RemoveObject(obj);
}

bool WorldChanges::TryAddToMap(IObject& obj, uint64_t parentId, MessageContext& context)
{
    auto tile = IdentifierUtils::Decode(parentId);
    if (!tile)
        return false;
    // A tile the map doesn't know still returns true: the id was a tile, so UpdateParent mustn't
    // go on to look for an object of that id.
    if (!map.IsAwareOfTile(*tile))
    {
        context.AddDanglingInstance(obj);
        map.RemoveObject(obj); // its old tile must not name a view that is used again
    }
    else
    {
        context.RemoveDanglingInstance(obj);
        // A tile gives up the view it had, which then dangles unless another record of the commit
        // places or claims it.
        if (IObject* displaced = map.UpdateTile(*tile, obj))
            context.AddDanglingInstance(*displaced);
    }
    return true;
}

// --- Things

void WorldChanges::Apply(const GenericObjectUpdate& update, MessageContext& context)
{
    auto* view = ViewFor<GenericObjectController>(update);
    if (!view)
        return;
    view->SetCurrCount(update.currCountAsSource, update.currCountInStack);
    view->SetDurability(update.durability);
    view->SetColorSequence(update.colorSequence);
    view->SetState(update.stateName);
    UpdateParent(*view, update.parentId, context);
}

void WorldChanges::Apply(const GenericContainerUpdate& update, MessageContext& context)
{
    auto* view = ViewFor<GenericContainerController>(update);
    if (!view)
        return;
    // The place is set before the contents are claimed, because Claim looks at what the owner
    // itself is in; an outdated parent could make it refuse.
    UpdateParent(*view, update.parentId, context);
    view->SetCurrCount(update.currCountAsSource, 1);
    view->SetDurability(update.durability);
    view->SetColorSequence(update.colorSequence);
    view->SetState(update.stateName);
    view->SetContents(ClaimAll<Data::IContainable>(update.containedIds, *view, context));
}

void WorldChanges::Apply(const GenericHeatStationUpdate& update, MessageContext& context)
{
    auto* view = ViewFor<HeatStationController>(update);
    if (!view)
        return;
    UpdateParent(*view, update.parentId, context);
    view->SetState(update.stateName);
    // Null from Claim is handed on as it is, here and for the target, so an id without a view
    // leaves that place empty.
    view->SetHeatSource(Claim<IObject>(update.heatSourceId, *view, context));
    view->SetContents(Claim<IObject>(update.targetId, *view, context));
}

void WorldChanges::Apply(const GenericFluidUpdate& update, MessageContext& context)
{
    auto* view = ViewFor<GenericFluidController>(update);
    if (!view)
        return;
    UpdateParent(*view, update.parentId, context);
    view->SetState(update.stateName);
    view->volume(update.currVolume);
}

void WorldChanges::Apply(const GenericHolderUpdate& update, MessageContext& context)
{
    auto* view = ViewFor<GenericHolderController>(update);
    if (!view)
        return;
    UpdateParent(*view, update.parentId, context);
    view->SetState(update.stateName);
    view->SetHeldItem(Claim<IObject>(update.heldObject, *view, context));
}

void WorldChanges::Apply(const ObjectTeleporterUpdate& update, MessageContext& context)
{
    auto* view = ViewFor<ObjectTeleporterController>(update);
    if (!view)
        return;
    UpdateParent(*view, update.parentId, context);
    // Looked up with Find and not claimed: being attached gives an object no place, so it isn't
    // taken off the dangling ones here.
    view->SetAttachedObject(Game::InstanceManager::Current().Find<IObject>(update.attachedObject));
    view->SetState(update.stateName);
}

void WorldChanges::Apply(const TribeAccessorUpdate& update, MessageContext& context)
{
    auto* view = ViewFor<TribeAccessorController>(update);
    if (!view)
        return;
    view->SetCurrCount(update.currSourceCount, 1);
    view->SetGeoName(update.geoName);
    view->SetState(update.stateName);
    UpdateParent(*view, update.parentId, context);
}

void WorldChanges::Apply(const ProgressiveCreationContextUpdate& update, MessageContext& context)
{
    auto* view = ViewFor<ProgressiveCreationContextController>(update);
    if (!view)
        return;
    UpdateParent(*view, update.parentId, context);
    view->SetContextOnHostObject(update.hostObject, update.result, update.totalCost);
    view->SetProgress(update.progress);
    view->SetState(update.stateName);
}

void WorldChanges::Apply(const AnimalUpdate& update, MessageContext& context)
{
    auto* view = ViewFor<AnimalController>(update);
    if (!view)
        return;
    UpdateParent(*view, update.parentId, context);
    view->SetState(update.stateName);
    view->UpdatePath(update.parentId, update.pathClientId, update.path, update.pathServerStamp, update.pathInterrupted,
        update.speed, update.faceDirOverride);
    // Riders are claimed like contents: an animal takes in whoever sits on it, and their own
    // records find it as a known parent.
    view->SetRiders(ClaimAll<IObject>(update.riderIds, *view, context));
    view->SetContents(ClaimAll<Data::IContainable>(update.containedIds, *view, context));
}

void WorldChanges::Apply(const ObjectRemoved& update)
{
    auto* view = Game::InstanceManager::Current().Find<InstancedObject>(update.instanceId);
    // Removing an object that has no view does nothing.
    if (!view)
        return;
    // Asks the view for its map, as it may be on none. Leaving the map and the scene parent comes
    // before Recycle, so that neither still leads to a view that is used again.
    if (view->worldMap())
        view->worldMap()->RemoveObject(*view);
    view->object().SetParent(nullptr);
    ObjectManager::Recycle(*view);
}

// --- People

void WorldChanges::PlaceCharacter(HumanoidController& character, uint64_t parentId, MessageContext& context)
{
    auto tile = IdentifierUtils::Decode(parentId);
    // An id that isn't a tile takes the character off the map without making it dangle; somebody
    // who rides, for instance, is placed by the mount's record.
    if (!tile)
        map.RemoveNonGridObject(character);
    else if (!map.IsAwareOfTile(*tile))
        context.AddDanglingInstance(character);
    else
    {
        context.RemoveDanglingInstance(character); // its last place in this commit may have been unknown
        // The map is told only when the tile lies outside the character's present chunk; steps
        // within a chunk change nothing there.
        if (!character.mapChunk() || !character.mapChunk()->Contains(*tile))
            map.UpdateNonGridObject(*tile, character);
    }

    // Holds for tiles as well as for unknown parents: only a parent that has a view keeps the
    // character off the ground.
    if (!Game::InstanceManager::Current().Find(parentId))
        character.DropOnGround(parentId);
}

HumanoidController* WorldChanges::Apply(const HumanoidUpdate& update, MessageContext& context)
{
    using Hand = HumanoidController::Hand;
    using enum Data::WearMode;
    // Dereferenced unchecked, so a PlayerManager has to exist before the first person's update
    // arrives.
    Game::PlayerManager& players = *Game::PlayerManager::CurrentOrNone();
    HumanoidController* found = players.FindPlayer(update.instanceId);
    if (!found)
        found = players.CreatePlayer(update.instanceId, update.parentId, update.typeName, &map);
    if (!found)
        return nullptr;
    HumanoidController& character = *found;

    if (update.hairCode != character.hairCode())
        character.SetHair(update.hairCode);
    // Comes before the claims below, which look at what the character is in.
    PlaceCharacter(character, update.parentId, context);
    character.UpdateStatus(update.status);
    character.UpdatePath(update);
    character.SetState(update.stateName);
    character.SetGivenName(update.givenName);
    character.SetFamilyName(update.familyName, update.allowNameFamily);
    character.SetSpouseId(update.spouseId);

    for (auto [id, hand] : {std::pair(update.primaryHeld, Hand::Front), std::pair(update.secondaryHeld, Hand::Back)})
    {
        // Claimed even when the hand already has it, because the claim also takes it off the
        // dangling ones; the comparison afterwards spares an unchanged hand.
        IObject* thing = Claim<IObject>(id, character, context);
        bool isFront = hand == Hand::Front;
        if (thing == (isFront ? character.heldObject() : character.heldObjectBackHand()))
            continue;
        // The hand is emptied first and filled only if there is a new thing, so an id without a
        // view leaves it empty.
        isFront ? character.heldObject(nullptr) : character.heldObjectBackHand(nullptr);
        if (thing)
            character.SetHeldObject(*thing, hand);
    }
    for (auto [id, place] : {std::pair(update.clothingHead, HEAD), std::pair(update.clothingBody, BODY),
             std::pair(update.clothingBottom, BOTTOM), std::pair(update.clothingBag, BAG),
             std::pair(update.clothingFeet, FEET), std::pair(update.clothingArm, ARM)})
    {
        IObject* piece = Claim<IObject>(id, character, context);
        if (piece == character.clothing(place))
            continue;
        // Unlike a hand, a place for clothing isn't cleared before a new piece goes on;
        // RemoveClothing runs only when there is none.
        if (piece)
            character.SetClothing(*piece, place);
        else
            character.RemoveClothing(place);
    }
    // Reached only once a person has been found or created; the other Apply methods here don't set
    // it.
    map.gotAnyUpdate = true;
    return found;
}
