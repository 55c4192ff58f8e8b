/*
 * Splits the tribes from the head server into lists by the player's relation to them, and keeps
 * the guest's code and tribe. The lists overlap and share their TribeInfo objects with
 * allVisibleTribes. Update replaces everything at once, while AddOrUpdate and Remove change a
 * single tribe. Each of these changes ends by checking for unviewed applications, which raises an
 * event when the overall state flips.
 */
#include "client/head/TribeSlotManager.h"

#include "engine/store/Preferences.h"

using Tribe = TribeSlotManager::Tribe;
using Tribes = TribeSlotManager::Tribes;

static constexpr std::string_view kGuestCodeLabel = "SavedGuestInvitationCode";

// Skips null entries and gives end() for an unknown id.
static Tribes::const_iterator Find(const Tribes& tribes, int tribeId)
{
    return std::find_if(
        tribes.begin(), tribes.end(), [&](const Tribe& tribe) { return tribe && tribe->tribeId == tribeId; });
}

static void Put(Tribes& tribes, const Tribe& tribe)
{
    auto known = Find(tribes, tribe->tribeId);
    // A known tribe is replaced where it stands, so an id isn't added twice. Find gives a const
    // iterator, hence the index for writing.
    if (known == tribes.end())
        tribes.push_back(tribe);
    else
        tribes[size_t(known - tribes.begin())] = tribe;
}

TribeSlotManager::TribeSlotManager() : guestCode(engine::Preferences::Player().GetText(kGuestCodeLabel)) {}

// --- The whole list

void TribeSlotManager::Update(const PlayerAwareTribesDTO& list)
{
    // The lists come first, because UpdateCachedGuest searches them.
    UpdateTribes(list.tribes, list.ownerlessIds, list.allowApplyMembership);
    if (list.publicGameOptions)
        UpdatePublicGameOptions(*list.publicGameOptions);
    UpdateCachedGuest(list.queryCode, list.queryTribeId);
}

void TribeSlotManager::Reset()
{
    // No list at all, unlike an empty one, means that the server hasn't been heard yet.
    UpdateTribes(std::nullopt, {}, true);
    UpdatePublicGameOptions({});
    ClearCachedGuest();
}

static bool IsPublicAndOnline(const TribeInfo& tribe)
{
    return tribe.gameMode == "normal" && !tribe.requireInvitation && tribe.status == "online";
}

void TribeSlotManager::UpdateTribes(std::optional<Tribes> tribes, const std::vector<int>& ownerlessIds, bool allowApply)
{
    allowApplyMembership = allowApply;
    allVisibleTribes = std::move(tribes);
    // Done even when no new list came, so that no tribe of the old one stays behind.
    for (Tribes* list : {&ownedTribes, &memberTribes, &ownerlessTribes, &ownerfulPublicOnlineTribes})
        list->clear();
    if (allVisibleTribes)
    {
        // The loops below dereference every entry.
        std::erase(*allVisibleTribes, nullptr);
        // Has to be filled before the next loop, which asks IsOwnerlessTribe. Ids without a
        // visible tribe are skipped: 7 and 9 give only 7 when 9 isn't listed.
        for (int id : ownerlessIds)
            if (auto tribe = Find(*allVisibleTribes, id); tribe != allVisibleTribes->end())
                ownerlessTribes.push_back(*tribe);
        for (const Tribe& tribe : *allVisibleTribes)
        {
            if (tribe->ownMembership)
                (tribe->ownMembership->role == EPlayerRole::owner ? ownedTribes : memberTribes).push_back(tribe);
            // Independent of membership, so the player's own public tribe appears in both lists.
            // The last test keeps out a tribe that was listed twice.
            if (IsPublicAndOnline(*tribe) && !IsOwnerlessTribe(*tribe) && !IsOwnerfulPublicOnlineTribe(*tribe))
                ownerfulPublicOnlineTribes.push_back(tribe);
        }
        Sort();
    }
    LookForApplications();
}

void TribeSlotManager::Sort()
{
    std::stable_sort(
        ownedTribes.begin(), ownedTribes.end(), [](const Tribe& a, const Tribe& b) { return a->tribeId < b->tribeId; });
    // A tribe without a membership counts as slot 0 and so comes before slots 1 and 2.
    auto slot = [](const Tribe& tribe) { return tribe->ownMembership ? tribe->ownMembership->slotIndex : 0; };
    std::stable_sort(
        memberTribes.begin(), memberTribes.end(), [&](const Tribe& a, const Tribe& b) { return slot(a) < slot(b); });
}

// --- The guest's tribe

void TribeSlotManager::cachedGuestInvitationCode(std::string code)
{
    guestCode = std::move(code);
    auto& store = engine::Preferences::Player();
    store.SetText(kGuestCodeLabel, guestCode);
    store.Save();
}

void TribeSlotManager::ClearCachedGuest()
{
    cachedGuestInvitationCode("");
    cachedGuestTribe = nullptr;
}

void TribeSlotManager::UpdateCachedGuest(const std::string& askedCode, int tribeId)
{
    // The saved code may have changed while the request was under way. An answer about "A" must
    // not touch the tribe of "B".
    if (askedCode.empty() || askedCode != guestCode)
        return;
    // No tribe belongs to the code, or the player is a member by now, so the code is forgotten on
    // the disk too.
    if (tribeId == -1 || IsMemberTribe(tribeId))
        return ClearCachedGuest();
    cachedGuestTribe = nullptr;
    if (allVisibleTribes)
        if (auto tribe = Find(*allVisibleTribes, tribeId); tribe != allVisibleTribes->end())
            cachedGuestTribe = *tribe;
}

// --- Single tribes

bool TribeSlotManager::Has(const Tribes& tribes, int tribeId, Membership* own)
{
    auto found = Find(tribes, tribeId);
    // Written even when nothing is found, so that the caller isn't left with an old membership.
    if (own)
        *own = found == tribes.end() ? std::nullopt : (*found)->ownMembership;
    return found != tribes.end();
}

void TribeSlotManager::AddOrUpdate(Tribes& tribes, const Tribe& tribe)
{
    Put(tribes, tribe);
    if (!allVisibleTribes)
        allVisibleTribes.emplace();
    Put(*allVisibleTribes, tribe); // a public one was there before it became the player's
    Sort();
    LookForApplications();
}

void TribeSlotManager::Remove(Tribes& tribes, int tribeId)
{
    auto known = Find(tribes, tribeId);
    if (known == tribes.end())
        return;
    tribes.erase(known);
    // A public tribe stays visible after the player has left it; others vanish from the whole list
    // too.
    if (allVisibleTribes && !Has(ownerfulPublicOnlineTribes, tribeId))
        std::erase_if(*allVisibleTribes, [&](const Tribe& tribe) { return tribe->tribeId == tribeId; });
    LookForApplications();
}

void TribeSlotManager::LookForApplications()
{
    auto waits = [](const Tribe& tribe)
    { return tribe->ownMembership && tribe->ownMembership->hasUnviewedApplication; };
    bool any = std::any_of(ownedTribes.begin(), ownedTribes.end(), waits) ||
               std::any_of(memberTribes.begin(), memberTribes.end(), waits);
    // The flag is stored before the event, so listeners who ask the manager see the new value. A
    // second waiting application raises nothing.
    if (std::exchange(unviewedApplication, any) != any)
        anyUnviewedMemberApplicationChanged(any);
}
