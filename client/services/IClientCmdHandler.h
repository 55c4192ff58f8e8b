#pragma once

#include "client/contracts/ENeighbourGrid.h"
#include "client/contracts/ERequestCostType.h"
#include "client/contracts/TilePosition.h"
#include "engine/base/Math.h"
#include "engine/event/Event.h"

namespace Data
{
class TechNodeDef;
}
namespace Game::Report
{
struct PlayerReport;
}

// What the player can tell the game server. Ids name objects; where a tile can be the target, also tiles, see
// IdentifierUtils.
struct IClientCmdHandler
{
    virtual ~IClientCmdHandler() = default;

    // --- The connection
    virtual int avgRttMs() const = 0; // the largest number as long as it isn't known
    virtual int latestRttMs() const = 0;
    engine::Event<int> onLatestRttMsChanged;

    // --- Done once the own character stands still. One command waits at a time: a new one takes its place, and moving
    // or suspending gives it up.
    virtual bool commandPending() const = 0;
    engine::Event<float> delayInProgress; // of the waiting command: 0 to 1, and 0 when it is given up
    virtual void PlayerAction(int actionId, uint64_t targetId, float delay) = 0; // the work takes `delay` seconds
    virtual void PlayerPickUp(uint64_t id) = 0;
    virtual void PlayerDrop(TilePosition tile, uint64_t id) = 0;
    virtual void PlayerDeposit(uint64_t targetId, uint64_t itemId) = 0;
    virtual void PlayerWithdraw(uint64_t instanceId) = 0;
    virtual void PlayerEat(uint64_t foodId, uint64_t targetId) = 0;
    virtual void PlayerMount(uint64_t id) = 0;
    virtual void PlayerSwapClothings(uint64_t id) = 0;
    virtual void PlayerTeleport(uint64_t srcPortalId, uint64_t dstPortalId) = 0;
    virtual void PlayerMark(uint64_t targetId, const std::string& mark) = 0;

    // --- Moving. A passenger moves only by dismounting.
    enum class Dismount
    {
        No,
        Yes
    };
    virtual void PlayerMove(engine::Vector2 destPosition, ENeighbourGrid neighbor, Dismount dismount) = 0;
    virtual void PlayerMove(std::vector<TilePosition> path) = 0; // begins where the character stands
    virtual void PlayerDash(bool dash) = 0;

    // --- Done at once
    virtual void PlayerSwapHands() = 0;
    virtual void PlayerWear(uint64_t id) = 0;
    virtual void PlayerRemoveClothing(uint64_t id) = 0;
    virtual void PlayerTakeOnMission(const std::string& missionName) = 0;
    virtual void PlayerAbandonMission(int missionId) = 0;

    // While true, all commands above do nothing, and those below still work.
    virtual bool suspendAction() const = 0;
    virtual void suspendAction(bool value) = 0;

    virtual void PlayerSay(const std::string& text) = 0;
    virtual void PlayerNameSelf(
        const std::string& givenName, const std::string& familyName, const std::string& speech) = 0;
    virtual void PlayerNameChild(uint64_t childId, const std::string& givenName, const std::string& speech) = 0;
    virtual void PlayerNameObject(uint64_t targetId, const std::string& givenName, const std::string& speech) = 0;
    virtual void PlayerSuspend(bool enable) = 0; // the server keeps the character safe meanwhile
    virtual void PlayerRevive(ERequestCostType type) = 0;
    virtual void RequestBlessing(int blessingId, ERequestCostType type) = 0;
    virtual void ClaimNextReward(bool boostReward, ERequestCostType boostSource) = 0;
    virtual void PlayerSelectTechNode(const Data::TechNodeDef& def) = 0;
    virtual void PlayerReport(const Game::Report::PlayerReport& data) = 0;
    virtual void BanPlayer(uint64_t playerId, bool kickOnly) = 0;
    virtual void ConsoleCommand(const std::string& text) = 0;
};
