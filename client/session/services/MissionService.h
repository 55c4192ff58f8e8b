/*
 * Keeps a client-side picture of missions: definitions under a string key, mission instances under
 * an int key, and a separate collection of the active ones. Handlers take broker messages with
 * definitions, assignments, single mission updates and the end of a commit. What a commit changes
 * is gathered in one UpdateContext, so that the end of the commit has a place to announce it from.
 */
#pragma once

#include "client/protocol/broker/MessageBroker.h"
#include "client/protocol/changes/CommitUpdates.h"
#include "client/session/services/IMissionService.h"

struct IClientCmdHandler;

namespace Game::Services
{

class MissionService : public virtual IMissionService
{
public:
    MissionService(MessageBroker& broker, IClientCmdHandler& commandHandler);

    std::vector<MissionSystem::MissionDefinition> MissionDefinitions() const override;
    const MissionSystem::MissionDefinition& GetDefinition(const std::string& name) const override;
    void PickUpMission(const std::string& name) override;
    void AbandonMission(const MissionSystem::Mission& mission) override;
    Mission FindById(int id) const override;

private:
    // The changes of one commit, announced when it ends.
    struct UpdateContext
    {
        // Empty when the commit brought no assignment list, which is not the same as a list
        // without ids: that one leaves no mission active.
        std::optional<std::vector<int32_t>> MissionAssignments; // the ids of the active missions from now on
        Missions ActiveAdded, ActiveRemoved, Changed;

        void AddActive(const Mission& mission);
        void AddChanged(const Mission& mission);
    };

    void OnMissionDefinitions(const MessagePayload<Protocol::Changes::MissionDefinitions>& message);
    void OnAssignedMissions(const MessagePayload<Protocol::Changes::AssignedMissionsUpdate>& message);
    void OnMissionUpdate(const MessagePayload<Protocol::Changes::MissionUpdate>& message);
    void OnBatchCommit(const MessagePayload<Protocol::Changes::FinalizeCommit>& message);

    Mission Create(const Protocol::Changes::MissionUpdate& update);
    void Delete(const Mission& mission);
    void Assign(const std::vector<int32_t>& ids);

    // Held by reference, so the handler must outlive this service.
    IClientCmdHandler& ownCommandHandler;
    std::map<std::string, MissionSystem::MissionDefinition> definitions;
    std::unordered_map<int, Mission> instances;
    Missions active;
    UpdateContext context;
    std::vector<engine::Connection> subscriptions;
};

} // namespace Game::Services
