#pragma once

#include "client/contracts/GeneralCurrency.h"
#include "client/core/text/StringManager.h"

namespace Game::MissionSystem
{

enum class MissionType
{
    Solo,
    Tribe,
};

enum class CarrierAction
{
    None,
    Create,
    PickUp,
    Execute,
    Abandon,
};

enum class CancelReason
{
    None,
    Timeout,
    Completed,
    Abandoned,
    DeathOfPlayer,
    DeathOfIssuer,
};

struct MissionGoalDefinition
{
    std::string Target; // the full name or category of what is to be made
    int TargetCount = 0;
    uint32_t PreviewId = 0; // the target's, for its picture

    MissionGoalDefinition(std::string target, int targetCount)
        : Target(std::move(target)), TargetCount(targetCount), PreviewId(Data::StringManager::StringId(Target))
    {
    }
};

// A mission that the tribe can be given, and what it earns.
struct MissionDefinition
{
    MissionType Type{};
    std::string Name; // unique
    std::vector<MissionGoalDefinition> Goals;
    Data::GeneralCurrency Rewards;
};

} // namespace Game::MissionSystem

namespace Protocol::Changes
{

using MissionDefinitions = std::vector<Game::MissionSystem::MissionDefinition>;

// The missions that the player has taken on. Without a list nothing changes.
struct AssignedMissionsUpdate
{
    std::optional<std::vector<int32_t>> MissionIds;
};

// How one mission is going, and who did something for it last.
struct MissionUpdate
{
    std::string Name; // of its definition
    int Id = 0;
    uint64_t CarrierId = 0; // 0: nobody, and the next three say nothing
    std::string CarrierGivenName;
    std::string CarrierSurname;
    Game::MissionSystem::CarrierAction CarrierAction{};
    std::vector<int32_t> Counts; // one for each goal
    Game::MissionSystem::CancelReason CancelReason{};
    std::optional<std::chrono::system_clock::time_point> expireTime;
    bool Completed = false;

    bool Cancelled() const { return CancelReason != Game::MissionSystem::CancelReason::None; }
};

} // namespace Protocol::Changes
