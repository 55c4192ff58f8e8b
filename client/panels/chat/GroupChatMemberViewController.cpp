/*
 * Keeps one row for each player who is in the world, split between a root for members and a root
 * for guests. OnCreate subscribes to the chat, player and tribe services and then passes those
 * already present through the same OnLiveMemberAdded that later events use. Adding, removing and
 * updating a member all end in Sort, which settles each row's parent, its place and whether the
 * headers show.
 */
#include "client/panels/chat/GroupChatMemberViewController.h"

#include "client/core/text/CultureManager.h"
#include "client/services/IPlayerService.h"
#include "client/session/services/ITribeService.h"
#include "engine/scene/Runtime.h"

using namespace Game::Services;
using Game::ServiceLocator;

void GroupChatMemberViewController::Describe(engine::Fields& fields)
{
    fields(NAMED(descriptionText, headerMember, memberRoot, headerGuest, guestRoot, playerChatPrefab));
}

void GroupChatMemberViewController::OnCreate()
{
    auto& chat = *ServiceLocator::Get<IGroupChatService>();
    Listen(chat.onLiveMemberAdded, &GroupChatMemberViewController::OnLiveMemberAdded);
    Listen(chat.onLiveMemberRemoved, &GroupChatMemberViewController::OnLiveMemberRemoved);
    Listen(chat.onLiveMemberReplaced, &GroupChatMemberViewController::OnLiveMemberReplaced);
    Listen(ServiceLocator::Get<IPlayerService>()->onRoleChanged, [this](EPlayerRole) { OnSelfRoleChanged(); });
    auto& tribe = *ServiceLocator::Get<ITribeService>();
    Listen(tribe.onIsOwnerlessChanged, &GroupChatMemberViewController::SetupDescription);
    SetupDescription(tribe.IsOwnerless());
    for (const Owner& member : chat.liveMembers())
        OnLiveMemberAdded(member);
    // Needed even though adding sorts: with nobody in the world the loop does nothing, and the
    // headers would stay as the template left them.
    Sort();
}

void GroupChatMemberViewController::SetupDescription(bool ownerless)
{
    descriptionText->text(
        CultureManager::Format(CultureManager::Tr::ui(ownerless ? "tribe_player_desc" : "tribe_owner_desc"), "\n"));
}

PlayerChatContoller* GroupChatMemberViewController::Find(const Owner& member) const
{
    auto found = std::ranges::find_if(rows, [&](auto& row) { return row->owner()->playerId == member->playerId; });
    return found == rows.end() ? nullptr : found->get();
}

void GroupChatMemberViewController::OnLiveMemberAdded(const Owner& member)
{
    // A player who already has a row keeps it, so a repeated event makes no second one.
    if (Find(member))
        return;
    PlayerChatContoller& row = engine::Copy(*playerChatPrefab, memberRoot.get());
    row.Initialize(member);
    // The role is part of the sort key, so an update can move the row, even to the other root.
    row.Listen(member->onUpdated, [this](auto&) { Sort(); });
    rows.emplace_back(&row);
    Sort();
}

void GroupChatMemberViewController::OnLiveMemberRemoved(const Owner& member)
{
    if (PlayerChatContoller* row = Find(member))
    {
        // The row leaves the vector before its object is destroyed, because Sort dereferences
        // whatever is still in there.
        std::erase(rows, row);
        engine::Destroy(&row->object());
        Sort();
    }
}

// The same player as another character.
void GroupChatMemberViewController::OnLiveMemberReplaced(const Owner& before, const Owner& now)
{
    // Removal comes first: both owners can carry the same player id, and Find would then take the
    // old row for the new one and add nothing.
    OnLiveMemberRemoved(before);
    OnLiveMemberAdded(now);
}

void GroupChatMemberViewController::OnSelfRoleChanged()
{
    // The viewer's role affects what the rows allow but not their order, so no Sort is needed.
    for (auto& row : rows)
        row->OnSelfOrChatOwnerRoleUpdated();
}

void GroupChatMemberViewController::Sort()
{
    // Ascending by role, then by player id, which gives equal roles a fixed order: ids 7 and 3 of
    // one role stand as 3, 7.
    std::ranges::sort(rows, {}, [](auto& row) { return std::pair(row->owner()->role, row->owner()->playerId); });
    int members = 0, guests = 0;
    for (auto& row : rows)
    {
        const bool guest = row->owner()->role == EPlayerRole::guest;
        engine::SceneObject* root = guest ? guestRoot.get() : memberRoot.get();
        // New rows are made under memberRoot, so a guest's row is moved here on its first Sort.
        if (row->object().parent() != root)
            row->object().SetParent(root, engine::Placement::KeepLocal);
        // Each root counts its own children: member, member, guest get the places 0, 1 and 0.
        row->object().siblingIndex(guest ? guests++ : members++);
    }
    for (auto& part : {headerMember, memberRoot})
        part->active(members > 0);
    for (auto& part : {headerGuest, guestRoot})
        part->active(guests > 0);
}
