#pragma once

#include "client/contracts/GeneralCurrency.h"
#include "client/contracts/TechLevel.h"

// News of the tribe's technology. The nodes themselves come as a Data::TechNodeDefBank.
namespace Protocol::Changes
{

struct TechLevelUpdate
{
    TechLevel level{}; // the tribe's current age
};

struct TechNodesComplete
{
    std::vector<std::string> ids; // in the current age
};

struct TechNodeUpdate
{
    std::string id; // in the current age
    Data::GeneralCurrency progress;
};

// The node that a player works on. Without an id the player has no choice any more.
struct TechNodeSelection
{
    TechLevel level{};
    std::string id;
    uint64_t playerId = 0;
};

struct BonusStageIsOnUpdate
{
    bool isOn = false;
};

struct BonusStageValueUpdate
{
    int level = 0; // of the bonus stage, not an age
    Data::GeneralCurrency progress;
    Data::GeneralCurrency goals;
};

// Merits that no node has taken up.
struct UnusedScoreUpdate
{
    Data::GeneralCurrency unusedScores;
};

struct TechNodeProgressScalerUpdate
{
    float scaler = 1; // divides the numbers that players see; always above 0
};

} // namespace Protocol::Changes
