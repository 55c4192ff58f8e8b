/*
 * Draws the player's own tribes in two groups, led and joined. Show leaves the list it is handed
 * unused and reads TribeSlotManager instead, so the cards do not depend on the filter of the
 * selection panel.
 */
#include "client/lobby/tribes/PrivateTribeViewer.h"

#include "client/core/text/CultureManager.h"

using Tr = CultureManager::Tr;

void PrivateTribeViewer::Describe(engine::Fields& fields)
{
    TBaseTribeViewer::Describe(fields);
    fields(NAMED(ownedTextInfo, memberTextInfo, ownedRoot, memberRoot, addMemberButton));
    fields.Operation("OnOpenShopMenuClicked", &PrivateTribeViewer::OnOpenShopMenuClicked);
    fields.Operation("OnAddMemberClicked", &PrivateTribeViewer::OnAddMemberClicked);
}

void PrivateTribeViewer::Show(Tribes)
{
    const auto& own = TribeSlotManager::Current();
    ownedTextInfo->text(CultureManager::Format(
        Tr::ui(own.ownedTribes.empty() ? "You don't lead a tribe yet." : "owned_tribes_desc"), "\n"));
    memberTextInfo->text(CultureManager::Format(
        Tr::ui(own.memberTribes.empty() ? "You have not joined a tribe yet." : "member_tribes_desc"), "\n"));
    addMemberButton->active(own.allowApplyMembership);
    // Both loops draw on the same store of cards: with two owned tribes and one joined, the third
    // card goes to memberRoot, even if it lay under ownedRoot before.
    for (const Tribe& tribe : own.ownedTribes)
        NextCard(*ownedRoot, tribe->tribeId).SetAsOwner(tribe, *lobby);
    for (const Tribe& tribe : own.memberTribes)
        NextCard(*memberRoot, tribe->tribeId).SetAsMember(tribe, *lobby);
    RemoveOtherCards();
}
