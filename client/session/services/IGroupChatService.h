#pragma once

#include "client/services/ServiceLocator.h"
#include "client/session/services/ChatOwner.h"

namespace Game::GroupChat
{

enum class EMuteScope
{
    individual,
    group,
};

struct MuteState
{
    EMuteScope scope = EMuteScope::individual;
    std::optional<std::chrono::system_clock::time_point> unmuteTime; // none: for good
};

} // namespace Game::GroupChat

namespace Game::Services
{

// The tribe's chat and who of the tribe is in the world now.
struct IGroupChatService
{
    using Owner = std::shared_ptr<GroupChat::ChatOwner>;

    virtual ~IGroupChatService() = default;

    virtual Owner findLiveMember(uint64_t playerId) const = 0; // or none
    virtual const std::vector<Owner>& liveMembers() const = 0; // in the order of arrival
    virtual bool isFamilyNameExisting(const std::string& familyName) const = 0;
    virtual bool isMuted(GroupChat::MuteState& state) const = 0; // whether the player may not write

    engine::Event<const std::shared_ptr<GroupChat::ChatRecord>&> onRecordAdded;
    engine::Event<const Owner&> onLiveMemberAdded;
    engine::Event<const Owner&> onLiveMemberRemoved;
    engine::Event<const Owner&, const Owner&> onLiveMemberReplaced; // the old one, the new one
    engine::Event<bool, GroupChat::MuteState> onMuteStateChanged;
};

} // namespace Game::Services
