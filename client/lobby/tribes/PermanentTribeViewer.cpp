/*
 * Fills the guest tab. Show gives the cached guest tribe its own section, hides that section when
 * there is none, and lists the other tribes under the public root. The cards come from NextCard in
 * display order.
 */
#include "client/lobby/tribes/PermanentTribeViewer.h"

#include "client/core/text/CultureManager.h"

using Tr = CultureManager::Tr;

void PermanentTribeViewer::Describe(engine::Fields& fields)
{
    TBaseTribeViewer::Describe(fields);
    fields(NAMED(lastPlayedHeaderText, publicHeaderText, lastPlayedSection, lastPlayedRoot, publicRoot));
}

void PermanentTribeViewer::Show(Tribes tribes)
{
    Sort(tribes);
    lastPlayedHeaderText->text(CultureManager::Format(Tr::ui("last_guest_tribe_desc"), "\n"));
    const Tribe& last = TribeSlotManager::Current().cachedGuestTribe;
    lastPlayedSection->active(last != nullptr);
    if (last)
        NextCard(*lastPlayedRoot, last->tribeId).SetAsPublicGuest(last, *lobby);
    // The last guest tribe may be in the list as well and would get a second card. If it was the
    // sole entry, the public header then says that no tribe welcomes guests.
    if (last)
        std::erase_if(tribes, [&](const Tribe& tribe) { return tribe->tribeId == last->tribeId; });
    for (const Tribe& tribe : tribes)
        NextCard(*publicRoot, tribe->tribeId).SetAsPublicGuest(tribe, *lobby);
    publicHeaderText->text(CultureManager::Format(
        Tr::ui(tribes.empty() ? "No tribe welcomes guests at the moment." : "public_online_desc"), "\n"));
    RemoveOtherCards();
}
