/*
 * Mirrors the tribe's chat from the server's messages: the owners by id, their lines, who is live,
 * and whether the player is muted. An owner has to be announced before its lines or its presence;
 * an unknown id is logged and passed over. Owners are shared objects, so an update reaches
 * everybody who holds one, and relationship and technology events are passed on to the owners of
 * that player. The mute state is combined from tribe and profile news.
 */
#include "client/session/services/GroupChatService.h"

#include "client/services/IPlayerService.h"
#include "client/session/services/ITechnologyService.h"
#include "engine/base/Log.h"

namespace Game::Services
{

using namespace Protocol::Changes;
using namespace GroupChat;
using engine::Log;

GroupChatService::GroupChatService(MessageBroker& broker, IPlayerService& playerService, ITechnologyService& technology)
    : ownPlayerService(playerService), ownTechnology(technology)
{
    subscriptions =
        broker.Subscribe(this, &GroupChatService::OnGroupChatOwnerUpdated, &GroupChatService::OnGroupChatRecordAdded,
            &GroupChatService::OnGroupChatRemoved, &GroupChatService::OnGroupChatMembersUpdated,
            &GroupChatService::OnTribeUpdated, &GroupChatService::OnPlayerProfileUpdated);
    relationships = playerService.onRelationshipToSelfUpdated.Add(this, &GroupChatService::OnRelationshipUpdated);
    selections = technology.onTechNodeSelected.Add(this, &GroupChatService::OnTechNodeSelected);
}

// --- Owners and what they say

IGroupChatService::Owner GroupChatService::Find(int ownerId) const
{
    auto found = owners.find(ownerId);
    return found == owners.end() ? nullptr : found->second;
}

void GroupChatService::OnGroupChatOwnerUpdated(const MessagePayload<GroupChatOwnerUpdate>& message)
{
    const GroupChatOwnerUpdate& record = message.What;
    // Updating in place keeps the object that lines, live members and listeners hold.
    if (Owner known = Find(record.ownerId))
        return known->Update(record);
    // Starting values are asked for here; later changes come through OnRelationshipUpdated and
    // OnTechNodeSelected.
    owners[record.ownerId] = std::make_shared<ChatOwner>(record,
        ownPlayerService.getRelationshipToSelf(record.playerId), ownTechnology.getTechNodeSelection(record.playerId));
}

void GroupChatService::OnGroupChatRecordAdded(const MessagePayload<GroupChatRecordAdded>& message)
{
    Owner owner = Find(message.What.ownerId);
    if (!owner)
        return Log::Error("fail to find chat owner {}", message.What.ownerId);
    auto line = std::make_shared<ChatRecord>();
    line->owner = owner;
    line->text = message.What.saidText;
    records.push_back(line);
    onRecordAdded(line);
}

void GroupChatService::OnGroupChatRemoved(const MessagePayload<GroupChatRemoved>& message)
{
    constexpr int nobody = -1;
    if (message.What.removeOldestChat)
    {
        if (records.empty())
            return Log::Error("there is no chat line to remove");
        // The line leaves the queue before onRemoved is raised, and the local pointer keeps it
        // alive meanwhile.
        auto oldest = std::move(records.front());
        records.pop_front();
        oldest->Remove();
    }
    int ownerId = message.What.removedOwnerId;
    // Only the map lets go here: lines and ownLiveMembers may still share the owner.
    if (ownerId != nobody && !owners.erase(ownerId))
        Log::Error("fail to remove chat owner {}", ownerId);
}

// --- Who is in the world

IGroupChatService::Owner GroupChatService::findLiveMember(uint64_t playerId) const
{
    for (const Owner& member : ownLiveMembers)
        if (member->playerId == playerId)
            return member;
    return nullptr;
}

void GroupChatService::OnGroupChatMembersUpdated(const MessagePayload<GroupChatMembersUpdated>& message)
{
    const std::vector<int32_t>& live = message.What.liveOwnerIds;
    // Arrivals go before departures so that a rebirth is one replacement. If a player's owner 5 is
    // live and the message lists the new owner 8 instead, Arrive swaps 5 for 8, and the loop below
    // finds 8 in the list. In the other order listeners would get a removal and an addition.
    for (int id : live)
        if (Owner owner = Find(id))
            Arrive(owner);
        else
            Log::Error("fail to find owner object with id {}", id);

    for (size_t i = 0; i < ownLiveMembers.size();)
        if (std::find(live.begin(), live.end(), ownLiveMembers[i]->ownerId) == live.end())
        {
            // A copy, because the event still needs the owner after the erasure. The index stays,
            // as the next member moves into this place.
            Owner gone = ownLiveMembers[i];
            ownLiveMembers.erase(ownLiveMembers.begin() + ptrdiff_t(i));
            onLiveMemberRemoved(gone);
        }
        else
            i++;
}

void GroupChatService::Arrive(const Owner& owner)
{
    Owner before = findLiveMember(owner->playerId);
    if (!before)
    {
        ownLiveMembers.push_back(owner);
        onLiveMemberAdded(owner);
    }
    else if (before->ownerId != owner->ownerId)
    {
        // In place, so the new owner keeps the old one's position in the order of arrival.
        std::replace(ownLiveMembers.begin(), ownLiveMembers.end(), before, owner);
        onLiveMemberReplaced(before, owner);
    }
}

bool GroupChatService::isFamilyNameExisting(const std::string& familyName) const
{
    auto hasName = [&](const Owner& owner) { return owner->lastName == familyName; };
    // Live members are searched too, since an owner may have left the map and still be live.
    return std::any_of(ownLiveMembers.begin(), ownLiveMembers.end(), hasName) ||
           std::any_of(owners.begin(), owners.end(), [&](auto& entry) { return hasName(entry.second); });
}

// A player who was born again is there more than once.
std::vector<IGroupChatService::Owner> GroupChatService::OwnersOf(uint64_t playerId) const
{
    std::vector<Owner> found;
    for (const auto& [id, owner] : owners)
        if (owner->playerId == playerId)
            found.push_back(owner);
    return found;
}

void GroupChatService::OnRelationshipUpdated(uint64_t playerId, Relationship relationship)
{
    for (const Owner& owner : OwnersOf(playerId))
        owner->UpdateRelationship(relationship);
}

void GroupChatService::OnTechNodeSelected(uint64_t playerId, ChatOwner::Node node)
{
    for (const Owner& owner : OwnersOf(playerId))
        owner->UpdateTechNodeSelection(node);
}

// --- Who may write

bool GroupChatService::isMuted(MuteState& state) const
{
    state = {};
    // The tribe's mute goes first and leaves unmuteTime empty, even if the player's own mute has
    // one.
    if (groupChatMuted)
        state.scope = EMuteScope::group;
    else if (playerMuted)
        state.unmuteTime = playerUnmuteTime;
    return groupChatMuted || playerMuted;
}

void GroupChatService::AnnounceMuteState() const
{
    MuteState state;
    // Announces the combined state: if the tribe's mute ends while the player's own goes on,
    // listeners still hear muted, now with scope individual.
    bool muted = isMuted(state);
    onMuteStateChanged(muted, state);
}

void GroupChatService::OnTribeUpdated(const MessagePayload<TribeUpdate>& message)
{
    if (std::exchange(groupChatMuted, message.What.IsChatMuted) != message.What.IsChatMuted)
        AnnounceMuteState();
}

void GroupChatService::OnPlayerProfileUpdated(const MessagePayload<PlayerProfileUpdate>& message)
{
    const auto& [muted, until] = std::tie(message.What.isMuted, message.What.unmuteTime);
    // While unmuted, a different time alone is no change; while muted, a new time is announced.
    if (muted == playerMuted && (!muted || until == playerUnmuteTime))
        return;
    playerMuted = muted;
    playerUnmuteTime = until;
    AnnounceMuteState();
}

} // namespace Game::Services
