/*
 * Keeps track of the own character and brings characters into the scene. The own id and the own
 * view can come in either order: SetSelfInstanceId looks for a view that is already there, and
 * CreatePlayer compares its id with the stored one. Both then go through the selfPlayer setter,
 * which tells the listeners of onPlayerSpawned.
 */
#include "client/core/PlayerManager.h"

#include "client/contracts/IdentifierUtils.h"
#include "client/core/InstanceManager.h"
#include "engine/base/Log.h"
#include "engine/scene/SceneObject.h"

namespace Game
{

static constexpr int ageOfNewCharacters = 14; // until the server tells theirs

static engine::Ref<PlayerManager> current;
PlayerManager::CharacterFactory PlayerManager::createCharacter;

PlayerManager* PlayerManager::instance() { return current.get(); }

void PlayerManager::OnCreate()
{
    if (!current)
        current = this;
}

static ICharacter* Find(uint64_t id)
{
    InstanceManager* instances = InstanceManager::Instance();
    return instances ? instances->Find<ICharacter>(id) : nullptr;
}
static HumanoidController* ControllerOf(ICharacter* character)
{
    return character ? &character->controller() : nullptr;
}

HumanoidController* PlayerManager::selfPlayer() const { return ControllerOf(_selfPlayer.get()); }
HumanoidController* PlayerManager::FindPlayer(uint64_t id) const { return ControllerOf(Find(id)); }

void PlayerManager::selfPlayer(ICharacter* character)
{
    _selfPlayer = character;
    onPlayerSpawned(ControllerOf(character));
}

void PlayerManager::SetSelfInstanceId(uint64_t id)
{
    _selfInstanceId = id;
    // Without a view yet, only the id is kept, and CreatePlayer sets the view later.
    if (ICharacter* character = Find(id))
        selfPlayer(character);
}

HumanoidController* PlayerManager::CreatePlayer(
    uint64_t playerId, uint64_t parentId, const std::string& typeName, WorldMap* map)
{
    auto [character, isNew] = createCharacter ? createCharacter(playerId, typeName, map) : std::pair(nullptr, false);
    if (!character)
    {
        engine::Log::Error("No view can be made for the character {} of the type '{}'", playerId, typeName);
        return nullptr;
    }

    engine::SceneObject& view = *character->gameObject();
    const bool isSelf = playerId == _selfInstanceId;
    // A view that was there before keeps the parent it has.
    if (isNew)
        view.SetParent(&object(), engine::Placement::KeepLocal);
    // This raises onPlayerSpawned before the age and the position are set below; playerBornEvent
    // comes after both.
    if (isSelf)
        selfPlayer(character);
    character->SetCurrentAge(ageOfNewCharacters);
    auto tile = IdentifierUtils::Decode(parentId).value_or(TilePosition(0, 0));
    // The tile's y becomes the world's z, and the height is 0.
    view.worldPosition({float(tile.x), 0, float(tile.y)});
    playerBornEvent(character->controller(), isSelf);
    return &character->controller();
}

} // namespace Game
