#pragma once

#include "practice/Accounts.h"

#include <map>

namespace practice
{

// Accounts of a game server that has none: each token is somebody, for as long as the server runs.
class Anybody : public Accounts
{
public:
    std::optional<Player> Find(const std::string& token, const std::string& joinToken, int tribe) override
    {
        if (token.empty())
            return std::nullopt;
        auto [found, added] = players.try_emplace(token);
        if (added)
        {
            int number = int(players.size());
            found->second = {.account = number,
                .name = "Player " + std::to_string(number),
                .tribe = 1,
                .role = EPlayerRole::owner,
                .soulPoints = 100};
        }
        return found->second;
    }
    void BeginLife(const Player& player) override {}
    void EndLife(const Player& player, const Life& life) override {}
    void Ban(const Player& player) override {} // all are owners, whom nobody bans
    int FinishPart(const Player& player, const std::string& part) override { return 10; }
    bool Pay(const Player& player, int soulPoints) override
    {
        for (auto& [token, known] : players)
            if (known.account == player.account && known.soulPoints >= soulPoints)
            {
                known.soulPoints -= soulPoints;
                return true;
            }
        return false;
    }

private:
    std::map<std::string, Player> players;
};

} // namespace practice
