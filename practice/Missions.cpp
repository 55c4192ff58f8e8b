/*
 * Keeps the missions that people share, from the first carrier to success, timeout or desertion.
 * TakeOn opens or joins one, Count and Accomplish fill its counts, and End and Abandon close it
 * through Cancel. What they change goes into the News for everybody (0), while TellAll brings a
 * single newcomer up to date. Missions that were accomplished or ran out are handed back to the
 * caller, since the map no longer holds them.
 */
#include "practice/Missions.h"

namespace practice
{

using zell::mission::EMissionCancellation;

static constexpr uint64_t timeForOne = 30 * 60'000; // milliseconds

void Missions::TellAll(Id newcomer)
{
    zell::servermsg::AssignedMissionsT assigned;
    for (auto& [id, mission] : missions)
    {
        Tell(newcomer, id, nullptr, CarrierAction::none);
        if (mission.carriers.contains(newcomer))
            assigned.mission_ids.push_back(id);
    }
    news.Tell(newcomer, assigned);
}

void Missions::Tell(Id to, int id, const Thing* carrier, CarrierAction action, bool accomplished)
{
    const Mission& mission = missions.at(id);
    zell::mission::MissionUpdateT update;
    update.id = id;
    update.name = mission.definition->name;
    update.counts = mission.counts;
    update.num_carriers = int(mission.carriers.size());
    update.accomplished = accomplished;
    update.expire_time = mission.end;
    // Without a carrier the last_carrier fields keep their defaults, as when TellAll describes
    // missions in which nobody has just acted.
    if (carrier)
    {
        update.last_carrier_id = carrier->id;
        update.last_carrier_first_name = carrier->person->firstName;
        update.last_carrier_last_name = carrier->person->lastName;
        update.last_carrier_action = action;
    }
    news.Tell(to, update);
}

Missions::Error Missions::TakeOn(const Thing& carrier, const std::string& name)
{
    // A mission that already runs is joined and not opened again, so there is at most one of each
    // name.
    auto running = std::find_if(
        missions.begin(), missions.end(), [&](auto& entry) { return entry.second.definition->name == name; });
    if (running != missions.end())
    {
        running->second.carriers.insert(carrier.id);
        Tell(0, running->first, &carrier, CarrierAction::join);
        return Error::none;
    }
    for (auto& definition : catalogue.missions.definitions)
        if (definition->name == name)
        {
            // One zero for each goal, this carrier as the first, and an end 1,800,000 ms from now.
            // Ids count up from 1 and aren't used again.
            missions[++last] = {definition.get(), std::vector<int>(definition->goal.size()), {carrier.id},
                Milliseconds(clock) + timeForOne};
            Tell(0, last, &carrier, CarrierAction::create);
            return Error::none;
        }
    return Error::general_error;
}

void Missions::TakeOnFirst(const Thing& carrier)
{
    if (const auto& toDo = catalogue.missions.definitions; !toDo.empty())
        TakeOn(carrier, toDo[0]->name);
}

Missions::Error Missions::Abandon(const Thing& carrier, int id)
{
    auto found = missions.find(id);
    // erase returns how many it removed: 0 means that this person doesn't carry the mission, which
    // is as much an error as an unknown id.
    if (found == missions.end() || !found->second.carriers.erase(carrier.id))
        return Error::general_error;
    Tell(0, id, &carrier, CarrierAction::leave);
    // Cancel erases the mission, so found must not be used after it.
    if (found->second.carriers.empty())
        Cancel(id, EMissionCancellation::carrier_gaveup);
    return Error::none;
}

void Missions::Cancel(int id, EMissionCancellation reason)
{
    zell::mission::MissionUpdateT update;
    update.id = id;
    update.cancel = reason;
    update.name = missions.at(id).definition->name;
    update.counts = missions.at(id).counts;
    // Told before the erasure, because name and counts are read from the mission itself.
    news.Tell(0, update);
    missions.erase(id);
}

std::vector<Missions::Mission> Missions::End()
{
    std::vector<Mission> ended;
    // next moves on before Cancel erases the element, as erasing from a map invalidates only the
    // iterators to that element. The copy for the caller has to be made before that too.
    for (auto next = missions.begin(); next != missions.end();)
        if (auto& [id, mission] = *next++; mission.end <= Milliseconds(clock))
        {
            ended.push_back(mission);
            Cancel(id, EMissionCancellation::timeout);
        }
    return ended;
}

// Only moves the ends closer; closing what is then over is left to End.
void Missions::Hasten(int seconds)
{
    for (auto& [id, mission] : missions)
        mission.end -= 1000 * uint64_t(seconds);
}

std::vector<Missions::Mission> Missions::Count(const Thing& maker, const Type& type, int count)
{
    // Ids are collected first, because taking missions out here would erase elements under the
    // loop.
    std::vector<int> done;
    for (auto& [id, mission] : missions)
    {
        if (!mission.carriers.contains(maker.id))
            continue;
        bool helped = false, complete = true;
        for (size_t i = 0; i < mission.counts.size(); i++)
        {
            auto& goal = *mission.definition->goal[i];
            // A goal that is full is skipped, so making more of it is no help. With 4 of 5 done
            // and 3 made, the count becomes 5 and the other 2 are dropped.
            if (mission.counts[i] < goal.count && catalogue.Matches(type, goal.target))
            {
                mission.counts[i] = std::min(mission.counts[i] + count, goal.count);
                helped = true;
            }
            complete = complete && mission.counts[i] >= goal.count;
        }
        if (helped)
            Tell(0, id, &maker, CarrierAction::perform, complete);
        if (helped && complete)
            done.push_back(id);
    }
    return TakeOut(done);
}

std::vector<Missions::Mission> Missions::Accomplish(const Thing& carrier)
{
    std::vector<int> done;
    for (auto& [id, mission] : missions)
        if (mission.carriers.contains(carrier.id))
        {
            for (size_t i = 0; i < mission.counts.size(); i++)
                mission.counts[i] = mission.definition->goal[i]->count;
            Tell(0, id, &carrier, CarrierAction::perform, /*accomplished*/ true);
            done.push_back(id);
        }
    return TakeOut(done);
}

std::vector<Missions::Mission> Missions::TakeOut(const std::vector<int>& ids)
{
    std::vector<Mission> taken;
    // extract unlinks the mission so that it can be moved out. Each id has to be in the map and
    // appear once, as an empty node has no mapped value.
    for (int id : ids)
        taken.push_back(std::move(missions.extract(id).mapped()));
    return taken;
}

} // namespace practice
