/*
 * Answers the command interface without a connection. Questions about the state get fixed or
 * stored values, moves are silently ignored, and the other commands end in Refuse, which throws. A
 * subclass overrides the commands that it can carry out itself.
 */
#pragma once

#include "client/services/IClientCmdHandler.h"
#include "engine/scene/Component.h"

// Commands where there is no server. Those that a subclass doesn't take over can't be asked for at all.
class OfflineCommandHandler : public engine::Component, public virtual IClientCmdHandler
{
public:
    // The largest int stands for an answer that never comes. Adding to it would overflow, so
    // callers should only compare it.
    int avgRttMs() const override { return std::numeric_limits<int>::max(); }
    int latestRttMs() const override { return std::numeric_limits<int>::max(); }
    bool commandPending() const override { return false; }
    // The flag is only kept and given back; no command in this class looks at it.
    bool suspendAction() const override { return suspended; }
    void suspendAction(bool value) override { suspended = value; }

    // Moves do nothing instead of throwing, so a request to walk is harmless where a request to
    // eat is an error.
    void PlayerMove(engine::Vector2, ENeighbourGrid, Dismount) override {}
    void PlayerMove(std::vector<TilePosition>) override {}

    void PlayerDash(bool) override { Refuse(); }
    void PlayerAction(int, uint64_t, float) override { Refuse(); }
    void PlayerPickUp(uint64_t) override { Refuse(); }
    void PlayerDrop(TilePosition, uint64_t) override { Refuse(); }
    void PlayerDeposit(uint64_t, uint64_t) override { Refuse(); }
    void PlayerWithdraw(uint64_t) override { Refuse(); }
    void PlayerEat(uint64_t, uint64_t) override { Refuse(); }
    void PlayerMount(uint64_t) override { Refuse(); }
    void PlayerSwapClothings(uint64_t) override { Refuse(); }
    void PlayerTeleport(uint64_t, uint64_t) override { Refuse(); }
    void PlayerMark(uint64_t, const std::string&) override { Refuse(); }
    void PlayerSwapHands() override { Refuse(); }
    void PlayerWear(uint64_t) override { Refuse(); }
    void PlayerRemoveClothing(uint64_t) override { Refuse(); }
    void PlayerTakeOnMission(const std::string&) override { Refuse(); }
    void PlayerAbandonMission(int) override { Refuse(); }
    void PlayerSay(const std::string&) override { Refuse(); }
    void PlayerNameSelf(const std::string&, const std::string&, const std::string&) override { Refuse(); }
    void PlayerNameChild(uint64_t, const std::string&, const std::string&) override { Refuse(); }
    void PlayerNameObject(uint64_t, const std::string&, const std::string&) override { Refuse(); }
    void PlayerSuspend(bool) override { Refuse(); }
    void PlayerRevive(ERequestCostType) override { Refuse(); }
    void RequestBlessing(int, ERequestCostType) override { Refuse(); }
    void ClaimNextReward(bool, ERequestCostType) override { Refuse(); }
    void PlayerSelectTechNode(const Data::TechNodeDef&) override { Refuse(); }
    void PlayerReport(const Game::Report::PlayerReport&) override { Refuse(); }
    void BanPlayer(uint64_t, bool) override { Refuse(); }
    void ConsoleCommand(const std::string&) override { Refuse(); }

private:
    // A default argument is evaluated where the call stands, so the builtin yields the name of the
    // calling method: PlayerEat throws "PlayerEat is not implemented without a server". Each
    // command must therefore call Refuse directly and without an argument; through a helper, the
    // helper's name would appear. As it never returns, nothing placed after the call would run.
    [[noreturn]] static void Refuse(const char* command = __builtin_FUNCTION())
    {
        throw std::logic_error(std::string(command) + " is not implemented without a server");
    }

    bool suspended = false;
};
