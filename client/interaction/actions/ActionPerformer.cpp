/*
 * Carries out an action chosen by the player by sending commands. Perform sorts by kind: actions
 * with a definition go to PerformDefined, those that need only a tile come next, and the rest
 * require an object. Most deeds at a distance first send the character there and then send the
 * deed itself, in that order. The result tells the caller whether to keep the selection or clear
 * it.
 */
#include "client/interaction/actions/ActionPerformer.h"

#include "client/contracts/IdentifierUtils.h"
#include "client/core/definitions/IContainer.h"
#include "client/core/text/CultureManager.h"
#include "client/map/TileQuery.h"
#include "client/map/WorldMap.h"
#include "client/objects/ObjectUtils.h"
#include "client/objects/people/HumanoidController.h"
#include "client/objects/registry/PlayerManager.h"
#include "client/objects/things/PerformAction.h"
#include "client/services/IClientCmdHandler.h"
#include "engine/base/Log.h"

using Game::PlayerAction;
using Tr = CultureManager::Tr;

// Without an own character or its map the answer is no, so Drop isn't held back then.
static bool HasWater(TilePosition tile)
{
    HumanoidController* self = Game::PlayerManager::Self();
    WorldMap* map = self ? self->worldMap() : nullptr;
    return map && Map::TileQuery(*map->mapSource(), tile).hasAnyWater();
}

ActionPerformer::Selection ActionPerformer::Perform(const ActionContext& action)
{
    ISelectableObject* target = action.selection.get();
    if (!target)
        return Selection::Keep;
    // A definition takes precedence: actionEnum isn't looked at when there is one.
    if (action.actionDefinition)
    {
        PerformDefined(*action.actionDefinition, *target);
        return Selection::Keep;
    }

    HumanoidController* self = Game::PlayerManager::Self();
    IObject* mainHand = self ? self->heldObject() : nullptr;
    IObject* offHand = self ? self->heldObjectBackHand() : nullptr;
    IObject* object = target->obj();
    // These cases use only the target's tile, as obj() may be null here. The null test comes after
    // this switch, and the second one relies on it.
    switch (action.actionEnum) // what needs no object
    {
        case PlayerAction::Move:
            commands.PlayerMove(
                engine::Vector2(target->gridPosition()), ENeighbourGrid::None, IClientCmdHandler::Dismount::No);
            return Selection::Keep;
        case PlayerAction::Dismount:
            commands.PlayerMove(
                engine::Vector2(target->gridPosition()), ENeighbourGrid::None, IClientCmdHandler::Dismount::Yes);
            return Selection::Keep;
        case PlayerAction::Drop:
        case PlayerAction::HolderDrop: Drop(*target, mainHand); return Selection::Clear;
        case PlayerAction::DropOffhand: Drop(*target, offHand); return Selection::Clear;
        default: break;
    }
    if (!object)
        return Selection::Clear;
    switch (action.actionEnum)
    {
        case PlayerAction::Pick:
        case PlayerAction::HolderPick:
            // What lies in a container isn't picked up by itself: the container around it takes
            // its place, both for the way there and for the command.
            if (ObjectUtils::InContainer(object))
                object = dynamic_cast<IObject*>(ObjectUtils::EnclosingContainer(object));
            ComeClose(object->gridPosition(), 1, ENeighbourGrid::All, commands);
            commands.PlayerPickUp(object->instanceId());
            break;
        case PlayerAction::ContainerGet:
        // Here the thing is both what is taken and where to stand; for the holders below,
        // WithdrawFirst tells the two apart.
        case PlayerAction::ContainerGetAndDrop: Withdraw(*object, *object); break;
        case PlayerAction::HolderGet:
        case PlayerAction::WaterGet: WithdrawFirst(*object); break;
        case PlayerAction::ContainerPut:
        case PlayerAction::HolderPut:
        case PlayerAction::WaterPut: Deposit(*object, mainHand); break;
        case PlayerAction::ContainerPutOffhand:
        case PlayerAction::HolderPutOffhand:
        case PlayerAction::WaterPutOffhand: Deposit(*object, offHand); break;
        case PlayerAction::Eat:
        // Healing sends the same command as eating: the selected object is the one treated, and
        // what the hand holds is used up as the food argument.
        case PlayerAction::HealWound: Eat(*object, mainHand); break;
        case PlayerAction::EatOffhand:
        case PlayerAction::HealWoundOffhand: Eat(*object, offHand); break;
        // Clothing is put on and taken off without going anywhere first.
        case PlayerAction::Wear: commands.PlayerWear(object->instanceId()); break;
        case PlayerAction::RemoveClothing: commands.PlayerRemoveClothing(object->instanceId()); break;
        case PlayerAction::Mount:
            Approach(*target);
            commands.PlayerMount(object->instanceId());
            break;
        case PlayerAction::SwapClothings:
            Approach(*target);
            commands.PlayerSwapClothings(object->instanceId());
            break;
        case PlayerAction::SetSpawnMarker:
            Approach(*target);
            commands.PlayerMark(object->instanceId(), "setspawn");
            break;
        case PlayerAction::RmvSpawnMarker:
            Approach(*target);
            commands.PlayerMark(object->instanceId(), "rmvspawn");
            break;
        case PlayerAction::UsePortal:
            // 0 stands for no destination. It is logged, nothing is sent and the selection stays.
            if (!action.rawTargetId)
            {
                engine::Log::Error("destination portal id cannot be 0");
                return Selection::Keep;
            }
            // Passes 0 and no neighbours, where Approach passes 1 and all of them: the portal's
            // own tile is the goal, not one beside it.
            ComeClose(object->gridPosition(), 0, ENeighbourGrid::None, commands);
            commands.PlayerTeleport(object->instanceId(), action.rawTargetId);
            break;
        case PlayerAction::NameSelf:
        case PlayerAction::NameFamily: NameSelf(action); break;
        // Unlike the names of people, this one keeps the selection.
        case PlayerAction::NameCairn: NameObject(action); return Selection::Keep;
        default: return Selection::Keep;
    }
    return Selection::Clear;
}

void ActionPerformer::PerformDefined(const Data::Actions::IAction& action, ISelectableObject& target)
{
    const uint64_t object = target.obj() ? target.obj()->instanceId() : 0;
    const TilePosition tile = target.gridPosition();
    // An id other than 0 is used as it is. Without one, a target that is a tile is named by its
    // encoded position, and anything else stays 0.
    PerformAction(action, object || !target.tile() ? object : IdentifierUtils::Encode(tile), tile, commands);
}

// --- Getting there

void ActionPerformer::Approach(ISelectableObject& target)
{
    ComeClose(target.gridPosition(), 1, ENeighbourGrid::All, commands);
}

// Sends a move to a neighbouring tile directly, while Approach leaves that to ComeClose.
void ActionPerformer::StandBeside(const IObject& object)
{
    commands.PlayerMove(engine::Vector2(object.gridPosition()), ENeighbourGrid::All, IClientCmdHandler::Dismount::No);
}

// --- What the hands do

void ActionPerformer::Drop(ISelectableObject& at, IObject* held)
{
    // Empty hands do nothing. Water refuses only a drop on the bare tile; if an object is selected
    // there, the drop goes ahead.
    if (!held || (!at.obj() && HasWater(at.gridPosition())))
        return;
    Approach(at);
    commands.PlayerDrop(at.gridPosition(), held->instanceId());
}

void ActionPerformer::Deposit(IObject& into, IObject* held)
{
    if (!held)
        return;
    StandBeside(into);
    // If the object itself lies in a container, the held thing goes into that container: for a
    // selected apple in a basket, the basket receives it.
    auto* around = dynamic_cast<IObject*>(ObjectUtils::EnclosingContainer(&into));
    commands.PlayerDeposit((around ? around : &into)->instanceId(), held->instanceId());
}

// The character stands beside from, but only the id of thing is sent, so the two may differ.
void ActionPerformer::Withdraw(IObject& thing, IObject& from)
{
    StandBeside(from);
    commands.PlayerWithdraw(thing.instanceId());
}

void ActionPerformer::WithdrawFirst(IObject& from)
{
    // Only an object without a parent is opened for its first item. One that lies in something, is
    // no container or yields no first item is withdrawn itself.
    auto* container = from.parent() ? nullptr : from.As<Data::IContainer>();
    auto* first = container ? dynamic_cast<IObject*>(container->FirstItem(/*holdable*/ false)) : nullptr;
    Withdraw(first ? *first : from, from);
}

// The character goes to the eater, not to the food, which is already in the hand. The command
// takes the food's id first.
void ActionPerformer::Eat(IObject& eater, IObject* food)
{
    if (!food)
        return;
    StandBeside(eater);
    commands.PlayerEat(food->instanceId(), eater.instanceId());
}

// --- Names

// A family that has a name keeps it.
void ActionPerformer::NameSelf(const ActionContext& action)
{
    IObject* object = action.selection.object();
    auto* named = object ? object->As<HumanoidController>() : nullptr;
    const std::string hadFamily = named ? named->familyName() : "";
    const std::string& given = action.givenName;
    // A typed family name counts only if there was none before. Otherwise it becomes empty, and an
    // empty name means that this part isn't being given.
    const std::string family = hadFamily.empty() ? action.familyName : "";
    HumanoidController* self = Game::PlayerManager::Self();
    // With an old family name and no given name, both parts are empty and nothing is said or sent.
    if (!self || (given.empty() && family.empty()))
        return;

    // An empty given name leaves only the family to announce, which can't be empty after the test
    // above. Otherwise the full name is spoken, with the old family name if there was one, though
    // that one isn't sent.
    std::string speech = given.empty()
                             ? CultureManager::Format(Tr::ui("I name my family: {0:family name}"), family)
                             : CultureManager::Format(Tr::ui("I name myself: {0:own name}"),
                                   ObjectUtils::GetDisplayForPlayer(given, family.empty() ? hadFamily : family, -1));
    say(*self, speech);
    // The spoken text goes along with the names, so it has to be the same one that was passed to
    // say.
    commands.PlayerNameSelf(given, family, speech);
}

void ActionPerformer::NameObject(const ActionContext& action)
{
    IObject* object = action.selection.object();
    HumanoidController* self = Game::PlayerManager::Self();
    // An object with id 0 can't be addressed by the command, so it gets no name and nothing is
    // said.
    if (!self || !object || !object->instanceId())
        return;
    // For a cairn, description carries the name that was entered, and it is used both in the
    // speech and in the command.
    std::string speech = CultureManager::Format(Tr::ui("I name this place: {0:Cairn name}"), action.description);
    say(*self, speech);
    commands.PlayerNameObject(object->instanceId(), action.description, speech);
}
