#pragma once

#include "client/contracts/ReactionContext.h"
#include "client/core/player/PlayerProfile.h"
#include "client/protocol/changes/HumanoidUpdate.h"
#include "engine/scene/OneInScene.h"

class HumanoidController;
class WorldMap;

namespace Game
{

// Knows which of the characters is the player's own, and brings characters into the game scene, which has one of it.
// Its object is the parent of theirs, but for riders and whoever is carried: they hang below their carrier.
class PlayerManager : public engine::OneInScene<PlayerManager>
{
public:
    engine::Event<HumanoidController*> onPlayerSpawned;       // each time the own character's view is set
    engine::Event<HumanoidController&, bool> playerBornEvent; // whether it is the own character
    engine::Event<HumanoidController&, const std::string&> onSaid;
    engine::Event<HumanoidController&, bool> onSuspended; // the player has gone for a while, or is back
    engine::Event<HumanoidController&, ActionFailureReason> onActionFailed;

    uint64_t selfPlayerId() const { return selfInstanceId; } // 0 until the server has accepted the player
    void SetSelfInstanceId(uint64_t id);
    HumanoidController* selfPlayer() const; // none before the own character has come into the world
    void selfPlayer(HumanoidController* character);
    static HumanoidController* Self(); // the same for whoever may also be outside of a life; none there

    HumanoidController* FindPlayer(uint64_t id) const;
    // Places the character on its parent tile; at the origin when the parent is no tile. None, with a logged error,
    // when no view can be made for the type.
    HumanoidController* CreatePlayer(uint64_t playerId, uint64_t parentId, const std::string& typeName, WorldMap* map);

    const PlayerProfile& profile() const { return ownProfile; }
    void HandleProfileUpdate(const Protocol::Changes::PlayerProfileUpdate& update) { ownProfile.Update(update); }

    // --- How the own character is doing, as the server last told; none before that
    engine::Event<const Protocol::Changes::HumanoidStatus&> onSelfStatusChanged;
    engine::Event<const Protocol::Changes::HumanoidSimpleStats&> onSelfStatsChanged; // only these values of it
    engine::Event<> onCompassChanged;
    const std::optional<Protocol::Changes::HumanoidStatus>& selfStatus() const { return ownStatus; }
    const std::vector<Protocol::Changes::CompassInfo>& compass() const { return ownCompass; }
    void HandleUpdate(const Protocol::Changes::HumanoidUpdate& update); // of anybody
    void HandleSelfUpdate(const Protocol::Changes::HumanoidUpdate& update);
    void HandleSelfUpdate(const Protocol::Changes::HumanoidSimpleStats& update);

private:
    uint64_t selfInstanceId = 0;
    engine::Lease<HumanoidController> selfView;
    PlayerProfile ownProfile;
    std::map<uint64_t, Protocol::Changes::HumanoidUpdate> toldBeforeJoining; // one of them may be of the own character
    std::optional<Protocol::Changes::HumanoidStatus> ownStatus;
    std::vector<Protocol::Changes::CompassInfo> ownCompass;
};

} // namespace Game
