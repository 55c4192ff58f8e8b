#pragma once

#include "client/contracts/PlayerEnvironment.h"
#include "client/contracts/Relationship.h"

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

// What the server tells about the player beside the profile and the finished life: see client/core/player.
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

struct PlayerEnvironmentUpdate : Game::Services::PlayerEnvironment
{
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
