#pragma once

#include "client/panels/chat/PlayerChatContoller.h"

// The players who are in the world now: the tribe's members, the highest role first, and its guests.
class GroupChatMemberViewController : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;
    void OnCreate() override;

private:
    using Owner = PlayerChatContoller::Owner;

    void OnLiveMemberAdded(const Owner& member);
    void OnLiveMemberRemoved(const Owner& member);
    void OnLiveMemberReplaced(const Owner& before, const Owner& now);
    void OnSelfRoleChanged();
    void SetupDescription(bool ownerless);
    PlayerChatContoller* Find(const Owner& member) const;
    void Sort();

    engine::Ref<engine::Text> descriptionText;
    engine::Ref<engine::SceneObject> headerMember, memberRoot, headerGuest, guestRoot;
    engine::Ref<PlayerChatContoller> playerChatPrefab;
    std::vector<engine::Ref<PlayerChatContoller>> rows; // in the order in which they are shown
};
