/*
 * Ties the own character's id, its view and its values together, whichever of them comes first.
 * SetSelfInstanceId takes a view that is already there, while CreatePlayer recognises the own
 * character when the id came earlier. Updates that arrive before the id are kept by instance and
 * looked through once it is known. The events are raised after the values are stored, so listeners
 * can read them back from here.
 */
#include "client/objects/registry/PlayerManager.h"

#include "client/contracts/IdentifierUtils.h"
#include "client/objects/ObjectUtils.h"
#include "client/objects/people/HumanoidController.h"
#include "engine/base/Log.h"

namespace Game
{

static constexpr int ageOfNewCharacters = 14; // until the server tells theirs

HumanoidController* PlayerManager::selfPlayer() const { return selfView.get(); }
HumanoidController* PlayerManager::Self() { return CurrentOrNone() ? Current().selfPlayer() : nullptr; }

HumanoidController* PlayerManager::FindPlayer(uint64_t id) const
{
    InstanceManager* instances = InstanceManager::CurrentOrNone();
    return instances ? instances->Find<HumanoidController>(id) : nullptr;
}

// The view is stored before the event, so a listener that calls selfPlayer() gets the new one.
void PlayerManager::selfPlayer(HumanoidController* character)
{
    selfView = character;
    onPlayerSpawned(character);
}

void PlayerManager::SetSelfInstanceId(uint64_t id)
{
    // Once there is an own view, an id without a character is refused and the old id stays.
    // Without a view the id is accepted, and CreatePlayer sets the view later.
    HumanoidController* character = FindPlayer(id);
    if (!character && selfPlayer())
        return engine::Log::Error("The own character can't become {}, which isn't there", id);
    selfInstanceId = id;
    if (character)
        selfPlayer(character);
    // The exchange empties the store: the own update is handled once, and those of others are
    // dropped.
    auto told = std::exchange(toldBeforeJoining, {});
    if (auto own = told.find(id); own != told.end())
        HandleSelfUpdate(own->second);
}

HumanoidController* PlayerManager::CreatePlayer(
    uint64_t playerId, uint64_t parentId, const std::string& typeName, WorldMap* map)
{
    HumanoidController* character = nullptr;
    auto result = ObjectUtils::GetOrCreateInstance(playerId, typeName, map, character, Pooling::No);
    if (!character)
    {
        engine::Log::Error("No view can be made for the character {} of the type '{}'", playerId, typeName);
        return nullptr;
    }

    const bool isSelf = playerId == selfInstanceId;
    // Only a new view is put below this object. One that existed already keeps its parent, which
    // may be a carrier.
    if (result == ObjectUtils::CreationResult::Created)
        character->object().SetParent(&object(), engine::Placement::KeepLocal);
    if (isSelf)
        selfPlayer(character);
    character->SetCurrentAge(ageOfNewCharacters);
    // The tile (3, -2) becomes the world position (3, 0, -2). It is set before the event below, so
    // listeners find the character in its place.
    auto tile = IdentifierUtils::Decode(parentId).value_or(TilePosition(0, 0));
    character->object().worldPosition({float(tile.x), 0, float(tile.y)});
    playerBornEvent(*character, isSelf);
    return character;
}

void PlayerManager::HandleUpdate(const Protocol::Changes::HumanoidUpdate& update)
{
    // A later update of the same character replaces the earlier one.
    if (!selfInstanceId)
        toldBeforeJoining[update.instanceId] = update;
    else if (update.instanceId == selfInstanceId)
        HandleSelfUpdate(update);
}

void PlayerManager::HandleSelfUpdate(const Protocol::Changes::HumanoidUpdate& update)
{
    ownStatus = update.status;
    ownCompass = update.compass;
    onSelfStatusChanged(*ownStatus);
    onCompassChanged();
}

void PlayerManager::HandleSelfUpdate(const Protocol::Changes::HumanoidSimpleStats& update)
{
    // These five values are patched into a full status only if one has been told; the event is
    // raised either way.
    if (ownStatus)
    {
        ownStatus->food = update.food;
        ownStatus->health = update.health;
        ownStatus->stamina = update.stamina;
        ownStatus->staminaRegenRate = update.staminaRegenRate;
        ownStatus->bodyHeat = update.bodyHeat;
    }
    onSelfStatsChanged(update);
}

} // namespace Game
