#pragma once

#include "client/core/player/LifeStatistics.h"
#include "client/protocol/changes/HumanoidStatus.h"

// How the last life ended, for the death screen. It outlives the game scene.
struct PlayerDeathInfoManager
{
    using DeathReason = Protocol::Changes::HumanoidStatus::DeathReason;

    static PlayerDeathInfoManager& Current()
    {
        static PlayerDeathInfoManager manager;
        return manager;
    }

    Game::LifeStatistics statistics;
    bool hasStatistics = false; // none when the connection was lost beside the own body
    float deathAge = 0;
    DeathReason deathReason = DeathReason::None; // none: the character lives
    float sessionTime = 0;                       // seconds
    bool tutorialMode = false;
    bool observerMode = false;
    int soulPoints = 0;

    void HandleLifeStatisticsUpdate(const Protocol::Changes::LifeStatisticsUpdate& update)
    {
        statistics.Update(update);
        hasStatistics = true;
    }
};
