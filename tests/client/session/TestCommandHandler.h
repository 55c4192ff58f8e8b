#pragma once

#include "client/session/OfflineCommandHandler.h"

// For tests that need somebody to command and don't look at what is said. What would change the world can't be asked
// for: a test that does so wants an answer.
class TestCommandHandler : public OfflineCommandHandler
{
public:
    void PlayerDash(bool) override {}
    void PlayerEat(uint64_t, uint64_t) override {}
    void PlayerSwapHands() override {}
    void PlayerWear(uint64_t) override {}
    void PlayerRemoveClothing(uint64_t) override {}
    void PlayerTakeOnMission(const std::string&) override {}
    void PlayerAbandonMission(int) override {}
    void PlayerSay(const std::string&) override {}
    void PlayerNameSelf(const std::string&, const std::string&, const std::string&) override {}
    void PlayerNameChild(uint64_t, const std::string&, const std::string&) override {}
    void PlayerNameObject(uint64_t, const std::string&, const std::string&) override {}
    void ConsoleCommand(const std::string&) override {}
};
