#pragma once

#include "client/protocol/changes/MissionUpdates.h"

namespace Game::MissionSystem
{

struct MissionGoal
{
    MissionGoalDefinition definition;
    int CurrentCount = 0;

    const std::string& Target() const { return definition.Target; }
    int TargetCount() const { return definition.TargetCount; }
    uint32_t PreviewId() const { return definition.PreviewId; }
    bool Completed() const { return CurrentCount >= TargetCount(); }
};

// A mission that is under way, and how far each of its goals has come.
class Mission
{
public:
    Mission(const MissionDefinition& definition, int instanceId) : definition(definition), InstanceId(instanceId)
    {
        for (const MissionGoalDefinition& goal : definition.Goals)
            Goals.push_back({goal});
    }

    const std::string& Name() const { return definition.Name; }
    MissionType Type() const { return definition.Type; }
    const Data::GeneralCurrency& Rewards() const { return definition.Rewards; }
    bool Completed() const
    {
        return std::all_of(Goals.begin(), Goals.end(), [](const MissionGoal& goal) { return goal.Completed(); });
    }

    // One count for each goal; those without one stay as they are. Whether any has changed.
    bool SetProgress(const std::vector<int32_t>& counts)
    {
        bool changed = false;
        for (size_t i = 0; i < std::min(Goals.size(), counts.size()); i++)
            changed |= std::exchange(Goals[i].CurrentCount, counts[i]) != counts[i];
        return changed;
    }

private:
    const MissionDefinition definition;

public:
    const int InstanceId; // the server's
    int SortOrder = 0;    // the user interface's
    std::optional<std::chrono::system_clock::time_point> ExpireTime;
    std::vector<MissionGoal> Goals;
};

} // namespace Game::MissionSystem
