/*
 * Runs the panel of one tribe: it keeps the tribe shown, the details fetched for it and the lists
 * derived from them, and repaints the tabs from that state. Show takes a tribe and fetches its
 * details if those at hand won't do; the answer goes through RefreshTribeExpandedDetails into
 * Refresh, which fills the tabs and the settings. Selecting a row hands the record at the same
 * index to the bottom menu, so each table and the list behind it must keep the same order. A
 * change of tab ends a leadership transfer and drops the selection.
 */
#include "client/lobby/members/MemberTribeDetailsMenuController.h"

#include "client/core/text/CultureManager.h"
#include "client/head/HeadService.h"
#include "client/lobby/members/MemberTribeSettingsController.h"
#include "client/lobby/members/MembershipTexts.h"
#include "client/lobby/tribes/EnterTribe.h"
#include "engine/ui/ScrollView.h"

using Tr = CultureManager::Tr;

void MemberTribeDetailsMenuController::Describe(engine::Fields& fields)
{
    fields(NAMED(titleText, clanViewToggle, memberViewToggle, bannedViewToggle, settingToggle, applicationIndicator,
        acceptedDescription, applyingDescription, bannedDescription, accepted, applying, banned, clans,
        bottomControlMenu, settings, roleIconConfig));
    fields.Operation("BackToTribes", &MemberTribeDetailsMenuController::BackToTribes);
}

void MemberTribeDetailsMenuController::OnCreate()
{
    for (auto* toggle : {&clanViewToggle, &memberViewToggle, &bannedViewToggle, &settingToggle})
        Listen((*toggle)->changed,
            [this](bool on)
            {
                if (on)
                    OnTab();
            });

    // The getter is captured by value, as the lambdas passed in below are gone by the time a row
    // is selected. It is called at each selection and not once here, because the lists are rebuilt
    // on every refresh.
    auto listen = [this](PeopleTable& table, const auto& people, PeopleTable* other)
    {
        Listen(table.selected,
            [this, people, other](int row)
            {
                // A negative row means that nothing is selected, and must not be used as an index.
                if (row < 0)
                    return bottomControlMenu->ClearControls();
                // Done before the new controls are shown, so that a negative row reported by the
                // other table can't clear them again.
                if (other)
                    other->Unselect();
                bottomControlMenu->DisplayControls(people()[size_t(row)]);
                if (!applying->hasNew())
                    applicationIndicator->active(false);
            });
    };
    listen(
        *accepted, [this]() -> auto& { return members; }, applying.get());
    listen(
        *applying, [this]() -> auto& { return applicants; }, accepted.get());
    // The bans are read from the details themselves, which ShowPeople turns into rows in the same
    // order.
    listen(
        *banned, [this]() -> auto& { return knownDetails->bannedPlayers; }, nullptr);
}

// --- Data

void MemberTribeDetailsMenuController::Show(const Tribe& tribe, bool fetchDetails)
{
    object().active(true);
    transferring = false;
    shown = tribe;
    // With details of tribe 7 at hand, showing tribe 7 again fetches only if the caller asks for
    // it, while tribe 8 always does. A failed fetch leaves knownDetails empty, so the next Show
    // tries again.
    const bool fetch = fetchDetails || !knownDetails || detailsOf != tribe->tribeId;
    if (fetch)
    {
        // Dropped before Refresh, or the people of the previous tribe would stand under the new
        // title until the answer comes.
        knownDetails.reset();
        clans->Clear();
        settings->object().Get<engine::ScrollView>()->position({0, 1});
    }
    // The transfer flag is cleared above, so a tab change caused here doesn't refresh by itself;
    // the call below does it once, with the new tribe in place.
    settingToggle->isOn(true);
    Refresh();
    if (fetch)
        Start(FetchDetails(tribe->tribeId));
}

// Waits for the head server while the panel already shows what the tribe record holds. On failure
// it tells the reason and leaves the panel, as there would be no people to show.
engine::Routine MemberTribeDetailsMenuController::FetchDetails(int tribeId)
{
    auto details = co_await lobby().Wait(HeadService::GetTribeExpandedDetails(tribeId), 10);
    if (!details)
    {
        lobby().Tell(details.reason());
        co_return BackToTribes();
    }
    detailsOf = tribeId;
    RefreshTribeExpandedDetails(std::move(*details));
}

// Takes the details by value because it edits them before keeping them: banned players leave the
// member list and the bans are put in order. Every path that brings new details should come
// through here, or the lists would miss that.
void MemberTribeDetailsMenuController::RefreshTribeExpandedDetails(TribeExpandedDetails details)
{
    auto isBanned = [&](const TribeMemberStats& member)
    {
        return std::any_of(details.bannedPlayers.begin(), details.bannedPlayers.end(),
            [&](const TribeBannedPlayer& player) { return player.playerId == member.playerId; });
    };
    // The count is made anew only if someone was dropped; otherwise the server's number stands.
    // Applicants don't count: ten accepted and two applying, with one of the accepted banned,
    // gives 9.
    if (std::erase_if(details.members, isBanned) > 0)
        details.numMembers = int(std::count_if(details.members.begin(), details.members.end(),
            [](const TribeMemberStats& member) { return member.state == EMembershipState::accepted; }));
    // Latest ban first. The order is fixed here, before the details are stored, because row
    // numbers index this very list.
    std::stable_sort(details.bannedPlayers.begin(), details.bannedPlayers.end(),
        [](auto& x, auto& y) { return x.banishTime > y.banishTime; });
    knownDetails = std::move(details);
    Refresh();
}

// Stores a new role or state of the player and moves the tribe between the owned and the member
// slots if ownership changed. Requires a shown tribe.
void MemberTribeDetailsMenuController::UpdatePlayersOwnMembershipForTribe(const PlayersOwnMembership& membership)
{
    auto& tribes = TribeSlotManager::Current();
    const bool changed =
        std::tie(ownMembership().role, ownMembership().state) != std::tie(membership.role, membership.state);
    const bool owned = ownMembership().role == EPlayerRole::owner, owns = membership.role == EPlayerRole::owner;
    // Taken out under the old role and put back below under the new one, with the membership
    // replaced in between. An owner who becomes a member goes through RemoveOwnedTribe and then
    // AddOrUpdateMemberTribe.
    if (owned != owns)
        owned ? tribes.RemoveOwnedTribe(*shown) : tribes.RemoveMemberTribe(*shown);
    shown->ownMembership = membership;
    if (owned != owns)
        owns ? tribes.AddOrUpdateOwnedTribe(shown) : tribes.AddOrUpdateMemberTribe(shown);
    if (changed)
        settingToggle->isOn(true); // the other tabs may be gone
    Refresh();
}

void MemberTribeDetailsMenuController::UpdateTribesPaidUntilTime(const engine::DateTime& paidUntil)
{
    shown->paidUntil = paidUntil;
    Refresh();
}

// The flag is set after the switch to the member tab, because OnTab clears it on any change of
// tab. The other way round, the transfer would end as it starts.
void MemberTribeDetailsMenuController::StartTransferring()
{
    memberViewToggle->isOn(true);
    transferring = true;
    Refresh();
}

// --- Tabs

void MemberTribeDetailsMenuController::OnTab()
{
    // The flag is already false when Refresh runs, so the applicants hidden during the transfer
    // come back.
    if (std::exchange(transferring, false))
        Refresh();
    accepted->Unselect();
    applying->Unselect();
    banned->Unselect();
    bottomControlMenu->ClearControls();
}

// Repaints everything from the stored state. It needs a shown tribe but no details: until they
// arrive, the people lists are empty and the clans are left alone.
void MemberTribeDetailsMenuController::Refresh()
{
    const bool isMember = ownMembership().state == EMembershipState::accepted;
    // Roles are compared by their order: admin and whatever ranks before it may lead, but only
    // with an accepted membership.
    const bool leads = isMember && ownMembership().role <= EPlayerRole::admin;
    titleText->text(shown->tribeDisplayName());
    clanViewToggle->object().active(isMember);
    memberViewToggle->object().active(isMember);
    bannedViewToggle->object().active(leads);
    applicationIndicator->active(leads && ownMembership().hasUnviewedApplication);
    settings->Show();
    if (knownDetails)
        clans->Show(knownDetails->topClanChunk);
    ShowPeople();
    // The rows have just been rebuilt, so controls for an earlier selection might no longer fit.
    bottomControlMenu->ClearControls();
}

// --- People

static bool ComesBefore(const TribeMemberStats& x, const TribeMemberStats& y)
{
    // More blessings come first, then the later start, then the longer membership. Each key counts
    // only if the ones before it are equal.
    if (x.totalBlessings != y.totalBlessings)
        return x.totalBlessings > y.totalBlessings;
    // Entered if either player has a start time, so someone who has played comes before someone
    // who never did. If neither has one, stateTime decides.
    if (x.latestStartTime || y.latestStartTime)
        return x.latestStartTime > y.latestStartTime; // none is the least
    return x.stateTime < y.stateTime;
}

PeopleRow::Content MemberTribeDetailsMenuController::RowOf(const TribeMemberStats& player) const
{
    const PlayersOwnMembership& own = ownMembership();
    PeopleRow::Content row{{CultureManager::GetAccountName(player.name, player.playerId),
        std::to_string(player.mortalLevel), std::to_string(player.karma), "", ""}};
    // Without a start time the blessings and activity columns stay blank instead of showing a
    // zero.
    if (player.latestStartTime)
    {
        row.columns[3] = std::to_string(player.totalBlessings);
        row.columns[4] = MembershipTexts::PrintTimeInRelativeDays(*player.latestStartTime);
    }
    if (player.role <= EPlayerRole::admin)
        row.icon = roleIconConfig->GetIcon(player.role);
    // An application is new to a leader if it came after his last look, or if he has never looked.
    // Viewed on the 5th, one from the 6th is marked and one from the 4th is not.
    row.isNew = own.role <= EPlayerRole::admin && player.state == EMembershipState::applying &&
                (!own.viewTime || *own.viewTime < player.stateTime);
    return row;
}

// Splits the known players into the lists behind the tables and fills the tables from them. The
// lists must be sorted before the rows are made, since a selected row is looked up by its number.
void MemberTribeDetailsMenuController::ShowPeople()
{
    members.clear();
    applicants.clear();
    // During a transfer the applicants are left out, so that only accepted members can be picked
    // as the new leader.
    const bool takesApplications = ownMembership().role <= EPlayerRole::admin && !transferring;
    const TribeExpandedDetails details = knownDetails.value_or(TribeExpandedDetails()); // nobody until they are there
    for (const TribeMemberStats& player : details.members)
        if (player.state == EMembershipState::accepted)
            members.push_back(player);
        else if (player.state == EMembershipState::applying && takesApplications)
            applicants.push_back(player);
    std::stable_sort(members.begin(), members.end(), ComesBefore);
    std::stable_sort(applicants.begin(), applicants.end(), [](auto& x, auto& y) { return x.stateTime > y.stateTime; });

    auto show = [this](PeopleTable& table, const std::vector<TribeMemberStats>& people)
    {
        std::vector<PeopleRow::Content> rows;
        for (const TribeMemberStats& player : people)
            rows.push_back(RowOf(player));
        table.Show({{Tr::ui("Name"), Tr::ui("Mortal Lvl"), Tr::ui("Karma"), Tr::ui("Blessings"), Tr::ui("Activity")}},
            std::move(rows));
    };
    show(*accepted, members);
    show(*applying, applicants);
    acceptedDescription->text(transferring ? Tr::ui("Please pick a player to transfer tribe leadership to") : "");
    applyingDescription->object().active(takesApplications);
    applyingDescription->text(
        Tr::ui(applicants.empty() ? "No member application at the moment" : "Member applications"));

    std::vector<PeopleRow::Content> rows;
    for (const TribeBannedPlayer& player : details.bannedPlayers)
        rows.push_back(
            {{CultureManager::GetAccountName(player.name, player.playerId), "", "", "", DateText(player.banishTime)}});
    banned->Show({{Tr::ui("Name"), "", "", "", Tr::ui("Ban date")}}, std::move(rows));
    bannedDescription->text(
        Tr::ui(details.bannedPlayers.empty() ? "No banned player at the moment" : "List of all banned players"));
}
