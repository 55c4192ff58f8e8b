/*
 * Follows the server's missions and gathers changes for listeners in a context until the commit
 * that ends the batch. Updates create, advance and delete missions at once, while an assignment
 * list waits for OnBatchCommit, which applies it and raises the list events. Definitions must be
 * there before an update that creates a mission, or the lookup throws. Completion alone is
 * announced straight away.
 */
#include "client/session/services/MissionService.h"

#include "client/objects/registry/PlayerManager.h"
#include "client/services/IClientCmdHandler.h"
#include "engine/base/Log.h"

namespace Game::Services
{

using namespace MissionSystem;
using namespace Protocol::Changes;

static bool Contains(const IMissionService::Missions& missions, const IMissionService::Mission& mission)
{
    return std::find(missions.begin(), missions.end(), mission) != missions.end();
}

void MissionService::UpdateContext::AddActive(const Mission& mission)
{
    ActiveAdded.push_back(mission);
    // An added mission is announced with its counts, so it need not be listed as changed as well;
    // AddChanged covers the other order.
    std::erase(Changed, mission);
}

void MissionService::UpdateContext::AddChanged(const Mission& mission)
{
    if (!Contains(ActiveAdded, mission))
        Changed.push_back(mission);
}

MissionService::MissionService(MessageBroker& broker, IClientCmdHandler& commandHandler)
    : ownCommandHandler(commandHandler)
{
    subscriptions = broker.Subscribe(this, &MissionService::OnBatchCommit, &MissionService::OnMissionDefinitions,
        &MissionService::OnAssignedMissions, &MissionService::OnMissionUpdate);
}

std::vector<MissionDefinition> MissionService::MissionDefinitions() const
{
    std::vector<MissionDefinition> all;
    for (const auto& [name, definition] : definitions)
        all.push_back(definition);
    return all;
}

const MissionDefinition& MissionService::GetDefinition(const std::string& name) const { return definitions.at(name); }
void MissionService::PickUpMission(const std::string& name) { ownCommandHandler.PlayerTakeOnMission(name); }
void MissionService::AbandonMission(const MissionSystem::Mission& mission)
{
    ownCommandHandler.PlayerAbandonMission(mission.InstanceId);
}

IMissionService::Mission MissionService::FindById(int id) const
{
    auto found = instances.find(id);
    return found == instances.end() ? nullptr : found->second;
}

void MissionService::OnMissionDefinitions(const MessagePayload<Protocol::Changes::MissionDefinitions>& message)
{
    for (const MissionDefinition& definition : message.What)
        definitions.insert_or_assign(definition.Name, definition);
}

void MissionService::OnAssignedMissions(const MessagePayload<AssignedMissionsUpdate>& message)
{
    // Kept until the commit, as the list may name missions that later messages of the batch
    // create; a second list replaces the first.
    context.MissionAssignments = message.What.MissionIds;
}

void MissionService::OnMissionUpdate(const MessagePayload<MissionUpdate>& message)
{
    const MissionUpdate& update = message.What;
    Mission mission = FindById(update.Id);
    if (update.Cancelled() || update.Completed)
    {
        // Raised before Delete, so listeners can still find the mission by id. A cancelled mission
        // gets no completion event, even if Completed is set.
        if (mission && !update.Cancelled())
            onMissionCompleted(mission, update.CarrierGivenName, update.CarrierSurname);
        if (mission)
            Delete(mission);
        return;
    }

    if (!mission)
        mission = Create(update);
    if (mission->SetProgress(update.Counts))
        context.AddChanged(mission);

    // Creation and progress above hold for missions of all carriers; from here on only the
    // player's own matter.
    const auto* players = PlayerManager::CurrentOrNone();
    if (!players || update.CarrierId != players->selfPlayerId())
        return;
    if (update.CarrierAction == CarrierAction::Abandon)
        Delete(mission);
    else if (update.CarrierAction == CarrierAction::Create || update.CarrierAction == CarrierAction::PickUp)
        if (!Contains(active, mission))
        {
            active.push_back(mission);
            context.AddActive(mission);
        }
}

IMissionService::Mission MissionService::Create(const MissionUpdate& update)
{
    auto mission = std::make_shared<MissionSystem::Mission>(GetDefinition(update.Name), update.Id);
    mission->ExpireTime = update.expireTime;
    return instances[update.Id] = mission;
}

void MissionService::Delete(const Mission& mission)
{
    if (mission->InstanceId >= 1)
        instances.erase(mission->InstanceId);
    // Only a mission that was active is reported as removed; others go silently.
    if (std::erase(active, mission))
        context.ActiveRemoved.push_back(mission);
}

void MissionService::Assign(const std::vector<int32_t>& ids)
{
    // What stays in before has been unassigned. With 1 and 2 active and ids 2 and 3, 2 is struck
    // from before, 3 is new and goes to AddActive, and 1 is left over as removed. The new list
    // takes the order of ids.
    Missions before = std::exchange(active, {});
    for (int id : ids)
        if (Mission mission = FindById(id))
        {
            active.push_back(mission);
            if (!std::erase(before, mission))
                context.AddActive(mission);
        }
        else
            engine::Log::Warning("Assigned to unknown mission with id {}", id);
    context.ActiveRemoved.insert(context.ActiveRemoved.end(), before.begin(), before.end());
}

void MissionService::OnBatchCommit(const MessagePayload<FinalizeCommit>&)
{
    if (context.MissionAssignments)
        Assign(*context.MissionAssignments);

    // Emptied before the events, so that whatever a listener sets off lands in the next batch, and
    // a later commit without assignments leaves active as it is.
    UpdateContext done = std::exchange(context, {});
    auto announce = [](const auto& event, const Missions& missions)
    {
        if (!missions.empty())
            event(missions);
    };
    announce(onActiveMissionsRemoved, done.ActiveRemoved);
    announce(onActiveMissionsAdded, done.ActiveAdded);
    announce(onMissionsChanged, done.Changed);
}

} // namespace Game::Services
