/*
 * Lists the tribes that take new members, filters them by name and sends an application for the
 * selected one. Show empties the list and starts the fetch; the answer goes into candidates, and
 * RefreshMemberCandidateData copies those that pass the filter into shown and into the table. A
 * selected row is an index into shown, so both are rebuilt together and the selection is dropped
 * each time. Applying puts the tribe from the answer into the player's slots and returns to the
 * tribe list.
 */
#include "client/lobby/members/MemberTribeSelector.h"

#include "client/core/text/CultureManager.h"
#include "client/head/HeadService.h"
#include "client/head/TribeSlotManager.h"
#include "client/kit/dialogs/PopUpController.h"
#include "client/lobby/tribes/EnterTribe.h"
#include "engine/base/Text.h"
#include "engine/ui/InputField.h"

using Tr = CultureManager::Tr;

void MemberTribeSelector::Describe(engine::Fields& fields)
{
    fields(
        NAMED(table, filterText, emptyText, detailDescription, buttonDescription, selectedDetailsPanel, applyButton));
    fields.Operation("OnNameFilterButtonClicked", &MemberTribeSelector::OnNameFilterButtonClicked);
    fields.Operation("OnApplyForTribeMembershipClicked", &MemberTribeSelector::OnApplyForTribeMembershipClicked);
    fields.Operation("BackToTribes", &MemberTribeSelector::BackToTribes);
}

void MemberTribeSelector::OnCreate()
{
    Listen(table->selected,
        [this](int row)
        {
            // Kept for the apply button, which acts later on whatever row was selected last;
            // negative when there is none.
            selected = row;
            selectedDetailsPanel->active(row >= 0);
            if (row >= 0)
                DisplaySelectedRowWithDetails(shown[size_t(row)]);
        });
}

// Repaints with an empty list first, so that old candidates can't be selected while the new ones
// are on their way. The name filter is kept from the last time.
void MemberTribeSelector::Show()
{
    object().active(true);
    candidates.clear();
    // Keeps the empty-list message hidden until the server has answered.
    loaded = false;
    RefreshMemberCandidateData();
    Start(FetchCandidates());
}

// On failure it tells the reason and goes back, since there is nothing to choose from. On success
// the list is sorted by the latest payment, and the filter is applied to that order.
engine::Routine MemberTribeSelector::FetchCandidates()
{
    auto list = co_await lobby().Wait(HeadService::GetMemberTribeCandidates(), 10);
    if (!list)
    {
        lobby().Tell(list.reason());
        co_return BackToTribes();
    }
    candidates = std::move(list->tribes);
    loaded = true;
    std::stable_sort(candidates.begin(), candidates.end(), [](auto& x, auto& y) { return x.paidOn > y.paidOn; });
    RefreshMemberCandidateData();
}

// --- The list

static std::string NameOf(const TribeBriefs& tribe) { return CultureManager::GetTribeName(tribe.name, tribe.tribeId); }

// True if each keyword occurs somewhere in the name, in any order and regardless of case. "red
// wol" matches "Wolves of Redhill", since a keyword may be just part of a word. Without keywords
// the loop never runs and every name passes.
static bool HasAll(const std::string& name, const std::string& keywords)
{
    std::istringstream words(engine::ToLower(keywords));
    const std::string text = engine::ToLower(name);
    for (std::string word; words >> word;)
        if (text.find(word) == std::string::npos)
            return false;
    return true;
}

// Rebuilds the visible list from the candidates and the filter. It sends no request, so it can be
// called whenever either of them changes.
void MemberTribeSelector::RefreshMemberCandidateData()
{
    filterText->text(nameFilter.empty() ? Tr::ui("(no filter)") : nameFilter);
    shown.clear();
    std::vector<PeopleRow::Content> rows;
    for (const TribeBriefs& tribe : candidates)
    {
        // Tests the name as the table shows it, not the raw one from the record.
        if (!HasAll(NameOf(tribe), nameFilter))
            continue;
        int bonusLevel = 0;
        const TechLevel tech = TribeInfo::ParseTechAgeString(tribe.techAge, bonusLevel);
        // Added in step with the row below, which keeps row numbers valid as indexes into shown.
        shown.push_back(tribe);
        rows.push_back({{NameOf(tribe), fmt::format("{:.1f}", tribe.avgMortalLevel),
            fmt::format("{:.1f}", tribe.avgPlayerHoursPerDay), "", CultureManager::Localize(tech, bonusLevel)}});
    }
    // An empty list has two causes, told apart by the text below: no candidates at all, or none
    // that pass the filter.
    emptyText->object().active(loaded && shown.empty());
    emptyText->text(
        Tr::ui(candidates.empty() ? "No tribe takes new members at the moment." : "No tribe has such a name."));
    table->Show(
        {{Tr::ui("Name"), Tr::ui("Mortal Lvl"), Tr::ui("Activity"), "", Tr::ui("Technology")}}, std::move(rows));
    // The old row number may now mean another tribe or lie past the end, so the selection and its
    // details go.
    selected = -1;
    selectedDetailsPanel->active(false);
}

// Asks for new keywords in the shared popup and gives up with a warning if that is in use.
// Cancelling keeps the present filter; accepting an empty text removes it.
void MemberTribeSelector::OnNameFilterButtonClicked()
{
    PopUpController& popUp = lobby().popUpController();
    if (popUp.isShowing())
        return engine::Log::Warning("the popup is showing something already");
    popUp.Show({.text = CultureManager::Format(
                    Tr::ui("Filter tribes by name{0}Use space to separate multiple keywords"), "\n"),
                   .acceptText = Tr::ui("OK"),
                   .rejectText = Tr::ui("Cancel"),
                   .inputPlaceHolderText = Tr::ui("Enter search keywords"),
                   .characterLimit = 40},
        [this](PopUpController::Result result, const std::string& text)
        {
            if (result != PopUpController::Accepted)
                return;
            // Trimmed, so that an input of nothing but spaces counts as no filter and is labelled
            // so.
            nameFilter = std::string(engine::Trim(text));
            RefreshMemberCandidateData();
        });
    // The present filter is put into the input once the popup is open, for the player to edit,
    // without notifying the listeners of the input.
    if (auto* input = popUp.window()->object().GetInChildren<engine::InputField>())
        input->text(nameFilter, engine::Notify::No);
}

// --- The selected one

static std::string DescribeTribe(const TribeBriefs& tribe)
{
    int bonusLevel = 0;
    const TechLevel tech = TribeInfo::ParseTechAgeString(tribe.techAge, bonusLevel);
    std::string text = Tr::Line("Name: {0}", NameOf(tribe));
    // The bonus age has a level and no percentage. For the others ageProgress is a fraction: 0.256
    // is printed as 25.6%.
    text += tech == TechLevel::bonus_age
                ? Tr::Line("Technology development: {0}", CultureManager::Localize(tech, bonusLevel))
                : Tr::Line("Technology development: {0} ({1}%)", CultureManager::Localize(tech),
                      fmt::format("{:.1f}", double(tribe.ageProgress) * 100));
    text += Tr::Line("Member count: {0}", tribe.numMembers);
    text += Tr::Line("Members' average mortal mastery: {0}", fmt::format("{:.1f}", tribe.avgMortalLevel));
    text += Tr::Line(
        "Tribe's recent average player hours per day: {0} hours", fmt::format("{:.1f}", tribe.avgPlayerHoursPerDay));
    return text + CultureManager::Format(Tr::ui("Creation date: {0}"), DateText(tribe.createTime));
}

// Why the player can't apply, or that he can.
static const char* DescribeStanding(int tribeId)
{
    // Filled in by IsMemberTribe and tested for null before its state is read.
    TribeSlotManager::Membership own;
    // Ownership is checked first, as it settles the matter whatever the member slots hold.
    if (TribeSlotManager::Current().IsOwnedTribe(tribeId))
        return "You are the leader of this tribe";
    if (!TribeSlotManager::Current().IsMemberTribe(tribeId, &own) || !own)
        return "You are not a member of this tribe";
    switch (own->state)
    {
        case EMembershipState::accepted: return "You are a member of this tribe already";
        // A rejected application reads the same as a pending one here.
        case EMembershipState::rejected:
        case EMembershipState::applying: return "You have already applied for membership of this tribe";
        case EMembershipState::removed: return "You were a member of this tribe before, and it is still in your list";
    }
    return "";
}

void MemberTribeSelector::DisplaySelectedRowWithDetails(const TribeBriefs& tribe)
{
    auto& own = TribeSlotManager::Current();
    detailDescription->text(DescribeTribe(tribe));
    buttonDescription->text(Tr::ui(DescribeStanding(tribe.tribeId)));
    // Any entry in the slots blocks the button, even a removed or rejected membership; that slot
    // has to be cleared first.
    applyButton->interactable(!own.IsOwnedTribe(tribe.tribeId) && !own.IsMemberTribe(tribe.tribeId));
}

void MemberTribeSelector::OnApplyForTribeMembershipClicked()
{
    if (selected < 0)
        return;
    // Runs on the lobby and gets the id by value, so neither a closed panel nor a rebuilt list
    // takes the id away from the request.
    lobby().Start(Apply(shown[size_t(selected)].tribeId));
}

// Texts for refusals by the server. Errors without a text of their own get the general one. The
// caller filters out none beforehand.
static const char* Explain(ChangeMembershipResultDTO::Error error)
{
    using Error = ChangeMembershipResultDTO::Error;
    switch (error)
    {
        case Error::banned: return "You are banned from this tribe and cannot apply for a membership.";
        case Error::too_many_applicants:
            return "This tribe has too many applications at the moment. Please try a different tribe.";
        case Error::conflict_accepted: return "You are already a member of this tribe.";
        case Error::conflict_rejected:
            return "Your previous application was rejected. Please clear the slot before you apply again.";
        case Error::conflict_applying: return "You have already applied to this tribe.";
        case Error::conflict_removed:
            return "You have been removed from this tribe. Please clear the slot before you apply again.";
        case Error::slots_full: return "Your tribe membership slots are full. Please clear one before you apply again.";
        default: return "Something went wrong. Please try again.";
    }
}

// Two kinds of failure are told apart: no answer at all, with the reason from the wait, and an
// answer that carries a refusal.
engine::Routine MemberTribeSelector::Apply(int tribeId)
{
    const auto result = co_await lobby().Wait(HeadService::ApplyForTribeMembership(tribeId), 10);
    if (!result)
        co_return lobby().Tell(result.reason());
    if (result->error != ChangeMembershipResultDTO::Error::none)
        co_return lobby().Tell(Explain(result->error));
    // The slots change only if the answer brings the tribe along with the player's membership,
    // whose role decides which kind of slot it takes.
    if (const auto& tribe = result->updatedTribe; tribe && tribe->ownMembership)
    {
        if (tribe->ownMembership->role == EPlayerRole::owner)
            TribeSlotManager::Current().AddOrUpdateOwnedTribe(tribe);
        else
            TribeSlotManager::Current().AddOrUpdateMemberTribe(tribe);
    }
    // The player may have left the panel during the wait, and then must not be pulled away from
    // where he is.
    if (activeAndEnabled())
        BackToTribes();
}
