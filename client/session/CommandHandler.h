#pragma once

#include "client/protocol/connection/IRemoteIOHandle.h"
#include "client/services/IClientCmdHandler.h"
#include "engine/scene/Component.h"

struct IOwnCharacter;
struct ITraveller;

namespace Protocol::Command
{

// The way of every command from the player to the game server. It is built into one message here; those that act on
// something in the world wait until the own character stands still and the server has seen it arrive. Without a
// connection commands are lost, as their world is gone too.
class CommandHandler : public engine::Component, public virtual IClientCmdHandler
{
public:
    void SetIOHandle(IRemoteIOHandle* sender); // none when the connection has closed

    // The first and the last word of a session.
    void PlayerJoin(const std::string& uidToken, const std::string& joinToken);
    void PlayerQuit();

    void OnFrame() override { TryExecutePending(); }

    int avgRttMs() const override;
    int latestRttMs() const override;

    bool commandPending() const override { return pending.has_value(); }
    void PlayerAction(int actionId, uint64_t targetId, float delay) override;
    void PlayerPickUp(uint64_t id) override;
    void PlayerDrop(TilePosition tile, uint64_t id) override;
    void PlayerDeposit(uint64_t targetId, uint64_t itemId) override;
    void PlayerWithdraw(uint64_t instanceId) override;
    void PlayerEat(uint64_t foodId, uint64_t targetId) override;
    void PlayerMount(uint64_t id) override;
    void PlayerSwapClothings(uint64_t id) override;
    void PlayerTeleport(uint64_t srcPortalId, uint64_t dstPortalId) override;
    void PlayerMark(uint64_t targetId, const std::string& mark) override;

    void PlayerMove(engine::Vector2 destPosition, ENeighbourGrid neighbor, Dismount dismount) override;
    void PlayerMove(std::vector<TilePosition> path) override;
    void PlayerDash(bool dash) override;

    void PlayerSwapHands() override;
    void PlayerWear(uint64_t id) override;
    void PlayerRemoveClothing(uint64_t id) override;
    void PlayerTakeOnMission(const std::string& missionName) override;
    void PlayerAbandonMission(int missionId) override;

    bool suspendAction() const override { return suspended; }
    void suspendAction(bool value) override;

    void PlayerSay(const std::string& text) override;
    void PlayerNameSelf(
        const std::string& givenName, const std::string& familyName, const std::string& speech) override;
    void PlayerNameChild(uint64_t childId, const std::string& givenName, const std::string& speech) override;
    void PlayerNameObject(uint64_t targetId, const std::string& givenName, const std::string& speech) override;
    void PlayerSuspend(bool enable) override;
    void PlayerRevive(ERequestCostType type) override;
    void RequestBlessing(int blessingId, ERequestCostType type) override;
    void ClaimNextReward(bool boostReward, ERequestCostType boostSource) override;
    void PlayerSelectTechNode(const Data::TechNodeDef& def) override;
    void PlayerReport(const Game::Report::PlayerReport& data) override;
    void BanPlayer(uint64_t playerId, bool kickOnly) override;
    void ConsoleCommand(const std::string& text) override;

private:
    struct WaitingCommand
    {
        std::vector<uint8_t> message;
        std::optional<uint64_t> workedOn; // the target of an action or a mark, which the character turns to
        bool isAction = false;
        float delay = 0;
        std::optional<double> due; // once the delay has begun
    };

    // Waiting commands, in CommandHandler.cpp
    void ExecuteAfterMove(WaitingCommand command);
    void TryExecutePending();
    void CancelPendingCommand();
    static bool StandsStill(const IOwnCharacter& character);

    // Moves, in MoveCommands.cpp
    void LeaveCarrier(IOwnCharacter& character);
    void Follow(ITraveller& traveller, const std::vector<TilePosition>& path, Dismount dismount);

    void Send(std::vector<uint8_t> message);
    void Name(uint64_t id, const std::string& givenName, const std::string& familyName);

    engine::Ref<IRemoteIOHandle> sender;
    engine::Connection roundTrips;
    std::optional<WaitingCommand> pending;
    bool suspended = false;
};

} // namespace Protocol::Command
