#pragma once

#include "client/core/player/PlayerProfileUpdate.h"

namespace Protocol::Changes
{

// What a finished life amounted to. It ends the session.
struct LifeStatisticsUpdate
{
    struct ObjectAndCount
    {
        std::string name;
        int count = 0;
    };
    struct DailyQuest
    {
        std::string name;
        int goalValue = 0;
        int currValue = 0;  // before this life
        int deltaValue = 0; // in this life
        int spRewards = 0;
        bool basic = false;
    };

    int walkSteps = 0;
    int dashSteps = 0;
    double stamina = 0; // spent
    int karma = 0;
    Data::GeneralCurrency medals;
    std::vector<ObjectAndCount> foods;
    std::vector<ObjectAndCount> creations;
    std::vector<PlayerProfileUpdate::Skill> skills; // with the experience of this life
    std::vector<std::string> activeWounds;
    std::vector<DailyQuest> dailyQuests;
};

} // namespace Protocol::Changes
