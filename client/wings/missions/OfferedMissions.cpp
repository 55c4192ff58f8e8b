/*
 * Keeps missions in two lists, offered and active, and tells listeners of each change. A mission
 * changes lists by being taken out of one and built anew from its definition for the other, so the
 * old object is never altered. Removal is announced before the addition.
 */
#include "client/wings/missions/OfferedMissions.h"

using Game::Services::IMissionService;

void OfferedMissions::Offer(std::vector<Definition> missions)
{
    definitions = std::move(missions);
    for (const Definition& definition : definitions)
        available.push_back(std::make_shared<Game::MissionSystem::Mission>(definition, 0));
    onAvailableMissionsAdded(available);
}

const OfferedMissions::Definition& OfferedMissions::GetDefinition(const std::string& name) const
{
    auto found = std::ranges::find(definitions, name, &Definition::Name);
    // The reference points into definitions and holds until the next Offer replaces them.
    return found == definitions.end() ? throw std::out_of_range(name) : *found;
}

IMissionService::Mission OfferedMissions::TakeOut(Missions& missions, const std::function<bool(const Mission&)>& wanted)
{
    auto found = std::ranges::find_if(missions, wanted);
    if (found == missions.end())
        return nullptr;
    // This copy of the shared pointer keeps the mission alive for the listeners once its entry is
    // erased.
    Mission mission = *found;
    missions.erase(found);
    return mission;
}

void OfferedMissions::PickUpMission(const std::string& name)
{
    Mission offered = TakeOut(available, [&](auto& mission) { return mission->Name() == name; });
    if (!offered)
        return;
    onAvailableMissionsRemoved({offered});
    // Ids count up from 1 and aren't used again after a mission is given up; 0 marks one on offer.
    active.push_back(std::make_shared<Game::MissionSystem::Mission>(GetDefinition(name), ++lastId));
    onActiveMissionsAdded({active.back()});
}

void OfferedMissions::AbandonMission(const Game::MissionSystem::Mission& mission)
{
    // Compared by address, so only the very object in the active list matches, not another of the
    // same name.
    Mission given = TakeOut(active, [&](auto& each) { return each.get() == &mission; });
    if (!given)
        return;
    onActiveMissionsRemoved({given});
    available.push_back(std::make_shared<Game::MissionSystem::Mission>(GetDefinition(given->Name()), 0));
    onAvailableMissionsAdded({available.back()});
}

IMissionService::Mission OfferedMissions::FindById(int id) const
{
    auto found = std::ranges::find_if(active, [id](auto& mission) { return mission->InstanceId == id; });
    return found == active.end() ? nullptr : *found;
}
