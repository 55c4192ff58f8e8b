#pragma once

#include "client/services/ServiceLocator.h"
#include "client/session/services/Mission.h"
#include "engine/event/Event.h"

namespace Game::Services
{

// The missions of the tribe and which of them are the player's. Requests are answered by later news of the server.
struct IMissionService
{
    using Mission = std::shared_ptr<MissionSystem::Mission>;
    using Missions = std::vector<Mission>;

    virtual ~IMissionService() = default;

    virtual std::vector<MissionSystem::MissionDefinition> MissionDefinitions() const = 0;
    virtual const MissionSystem::MissionDefinition& GetDefinition(const std::string& name) const = 0; // throws
    virtual void PickUpMission(const std::string& name) = 0;
    virtual void AbandonMission(const MissionSystem::Mission& mission) = 0;
    virtual Mission FindById(int id) const = 0; // or none

    // Once a commit, for all that has changed in it.
    engine::Event<const Missions&> onActiveMissionsAdded;
    engine::Event<const Missions&> onActiveMissionsRemoved;
    engine::Event<const Missions&> onMissionsChanged; // the counts of their goals
    // The server assigns all missions by itself, so these are never raised.
    engine::Event<const Missions&> onAvailableMissionsAdded;
    engine::Event<const Missions&> onAvailableMissionsRemoved;

    engine::Event<const Mission&, const std::string&, const std::string&> onMissionCompleted; // by: given, family name
};

} // namespace Game::Services
