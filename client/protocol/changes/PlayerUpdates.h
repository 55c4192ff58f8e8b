#pragma once

#include "client/contracts/Relationship.h"
#include "client/contracts/RoomInstance.h"

namespace Game
{

struct BaseAgeReward
{
    int age = 0; // that the own character has to reach
    int baseSpReward = 0;
    bool claimed = false;
};

struct AgeRewardBooster
{
    int extraSpReward = 0;
};

} // namespace Game

// What the server tells about the player beside the profile and the finished life: see client/core/changes.
namespace Protocol::Changes
{

// What other characters are to the own one. Those who are not listed stay as they were.
struct PlayerRelationshipsUpdate
{
    struct PlayerWithRelationship
    {
        uint64_t id = 0;
        Game::Relationship relationship{};
    };
    std::vector<PlayerWithRelationship> players;
};

// How warm and how sheltered the own character stands.
struct PlayerEnvironmentUpdate
{
    std::optional<Map::RoomInstance> currRoom; // none outdoors
    int currEnvHeat = 0;
    int currBodyExposureDpm = 0; // damage a minute
    int currFeetExposureDpm = 0;
    int mortalExposureProtection = 0;
    int mortalHeatResistance = 0;
    int teleportSPCost = 0;
};

struct FoodCollectionsUpdate
{
    bool incremental = false; // the foods add to those known, else they replace them
    std::vector<std::string> foods;
};

struct AgeRewardsUpdate
{
    std::vector<Game::BaseAgeReward> baseRewards; // by rising age
    std::vector<Game::AgeRewardBooster> boosters;
    int boosterIndex = 0; // outside of the boosters: none applies
};

struct ReviveOptionUpdate
{
    int spCost = 0;
};

struct BeginnerPartCompleteUpdate
{
    std::string part;
};

} // namespace Protocol::Changes
