#pragma once

#include "client/contracts/ICharacter.h"
#include "client/core/PlayerProfile.h"
#include "engine/scene/Component.h"

namespace Game
{

// Knows which of the characters is the player's own, and brings characters into the game scene, which has one of it.
// Its object is the parent of theirs.
class PlayerManager : public engine::Component
{
public:
    static PlayerManager* instance(); // none outside of a game

    // Gets or makes the view for an id and a type name; true when it is new. Whoever defines the views sets it.
    using CharacterFactory = std::function<std::pair<ICharacter*, bool>(uint64_t, const std::string&, WorldMap*)>;
    static CharacterFactory createCharacter;

    engine::Event<HumanoidController*> onPlayerSpawned;       // each time the own character's view is set
    engine::Event<HumanoidController&, bool> playerBornEvent; // whether it is the own character

    void OnCreate() override;

    uint64_t selfPlayerId() const { return _selfInstanceId; } // 0 until the server has accepted the player
    void SetSelfInstanceId(uint64_t id);
    HumanoidController* selfPlayer() const; // none before the own character has come into the world
    void selfPlayer(ICharacter* character);

    HumanoidController* FindPlayer(uint64_t id) const;
    // Places the character on its parent tile; at the origin when the parent is no tile. None, with a logged error,
    // when no view can be made for the type.
    HumanoidController* CreatePlayer(uint64_t playerId, uint64_t parentId, const std::string& typeName, WorldMap* map);

    const PlayerProfile& profile() const { return _profile; }
    void HandleProfileUpdate(const Protocol::Changes::PlayerProfileUpdate& update) { _profile.Update(update); }

private:
    uint64_t _selfInstanceId = 0;
    engine::Lease<ICharacter> _selfPlayer;
    PlayerProfile _profile;
};

} // namespace Game
