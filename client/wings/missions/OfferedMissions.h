#pragma once

#include "client/session/services/IMissionService.h"

// Missions for a single player, of which one can be taken on at a time and given up again. Today's server assigns all
// missions by itself, so this stands in for one that offers them.
class OfferedMissions : public virtual Game::Services::IMissionService
{
public:
    using Definition = Game::MissionSystem::MissionDefinition;

    void Offer(std::vector<Definition> missions);

    std::vector<Definition> MissionDefinitions() const override { return definitions; }
    const Definition& GetDefinition(const std::string& name) const override;
    void PickUpMission(const std::string& name) override;
    void AbandonMission(const Game::MissionSystem::Mission& mission) override;
    Mission FindById(int id) const override;

private:
    Mission TakeOut(Missions& missions, const std::function<bool(const Mission&)>& wanted);

    std::vector<Definition> definitions;
    Missions available, active;
    int lastId = 0;
};
