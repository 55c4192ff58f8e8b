#pragma once

#include "client/core/player/LifeStatisticsUpdate.h"
#include "client/protocol/changes/PlayerUpdates.h"

namespace zell::servermsg
{
struct PlayerProfile;
struct LifeStatistics;
struct PlayerRelationships;
struct PlayerEnvironment;
struct FoodCollections;
struct AgeRewards;
struct ReviveOption;
struct BeginnerPartComplete;
} // namespace zell::servermsg

namespace Protocol::Serialization
{

// Decodes what the server tells about the player's account, the current life and its end. A role, skill,
// relationship or kind of room that this program doesn't know throws std::out_of_range.
struct PlayerSerializer
{
    static Changes::PlayerProfileUpdate Deserialize(const zell::servermsg::PlayerProfile& dto);
    static Changes::LifeStatisticsUpdate Deserialize(const zell::servermsg::LifeStatistics& dto);
    static Changes::PlayerRelationshipsUpdate Deserialize(const zell::servermsg::PlayerRelationships& dto);
    static Changes::PlayerEnvironmentUpdate Deserialize(const zell::servermsg::PlayerEnvironment& dto);
    static Changes::FoodCollectionsUpdate Deserialize(const zell::servermsg::FoodCollections& dto);
    static Changes::AgeRewardsUpdate Deserialize(const zell::servermsg::AgeRewards& dto);
    static Changes::ReviveOptionUpdate Deserialize(const zell::servermsg::ReviveOption& dto);
    static Changes::BeginnerPartCompleteUpdate Deserialize(const zell::servermsg::BeginnerPartComplete& dto);
};

} // namespace Protocol::Serialization
