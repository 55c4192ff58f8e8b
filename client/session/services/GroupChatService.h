/*
 * Holds the chat state that message handlers write and the interface's queries read. The owners
 * map knows owners by id, records keeps the lines, and ownLiveMembers lists who is present. They
 * share the same owner objects, and each can keep an owner alive after another has dropped it.
 */
#pragma once

#include "client/core/player/PlayerProfileUpdate.h"
#include "client/protocol/broker/MessageBroker.h"
#include "client/protocol/changes/TribeUpdates.h"
#include "client/session/services/IGroupChatService.h"

namespace Game::Services
{

// Declarations are enough here, as the class only keeps references.
struct IPlayerService;
struct ITechnologyService;

class GroupChatService : public virtual IGroupChatService
{
public:
    GroupChatService(MessageBroker& broker, IPlayerService& playerService, ITechnologyService& technology);

    Owner findLiveMember(uint64_t playerId) const override;
    const std::vector<Owner>& liveMembers() const override { return ownLiveMembers; }
    bool isFamilyNameExisting(const std::string& familyName) const override;
    bool isMuted(GroupChat::MuteState& state) const override;

private:
    void OnGroupChatOwnerUpdated(const MessagePayload<Protocol::Changes::GroupChatOwnerUpdate>& message);
    void OnGroupChatRecordAdded(const MessagePayload<Protocol::Changes::GroupChatRecordAdded>& message);
    void OnGroupChatRemoved(const MessagePayload<Protocol::Changes::GroupChatRemoved>& message);
    void OnGroupChatMembersUpdated(const MessagePayload<Protocol::Changes::GroupChatMembersUpdated>& message);
    void OnTribeUpdated(const MessagePayload<Protocol::Changes::TribeUpdate>& message);
    void OnPlayerProfileUpdated(const MessagePayload<Protocol::Changes::PlayerProfileUpdate>& message);
    void OnRelationshipUpdated(uint64_t playerId, Relationship relationship);
    void OnTechNodeSelected(uint64_t playerId, GroupChat::ChatOwner::Node node);

    Owner Find(int ownerId) const;
    std::vector<Owner> OwnersOf(uint64_t playerId) const;
    void Arrive(const Owner& owner);
    void AnnounceMuteState() const;

    // Not owned: both services must outlive this one's message handling, because
    // OnGroupChatOwnerUpdated asks them about new owners.
    IPlayerService& ownPlayerService;
    ITechnologyService& ownTechnology;
    std::map<int, Owner> owners; // by their ids
    // Oldest line in front; new ones go to the back.
    std::deque<std::shared_ptr<GroupChat::ChatRecord>> records;
    // At most one owner for each playerId, which Arrive sees to.
    std::vector<Owner> ownLiveMembers;
    bool groupChatMuted = false;
    bool playerMuted = false;
    // Counts only while playerMuted is set; empty then means for good.
    std::optional<std::chrono::system_clock::time_point> playerUnmuteTime;

    engine::Connection relationships, selections;
    std::vector<engine::Connection> subscriptions;
};

} // namespace Game::Services
