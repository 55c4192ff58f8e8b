/*
 * Shows the settings tab of the tribe in the surrounding details menu and carries out what the
 * player changes there. It keeps no tribe of its own: tribe, membership and details are read from
 * the menu each time, so the menu must have a tribe before Show is called. Changes go to the head
 * server through ChangeSetting, which puts the answer into the tribe slots and has the menu show
 * the tribe again. Rows for buying more days are rebuilt whenever the tab is shown or the shop
 * reports a change.
 */
#include "client/lobby/members/MemberTribeSettingsController.h"

#include "client/core/text/CultureManager.h"
#include "client/head/HeadService.h"
#include "client/lobby/AskPlayer.h"
#include "client/lobby/members/MemberTribeDetailsMenuController.h"
#include "client/lobby/members/MembershipTexts.h"
#include "client/lobby/members/TribeSettingsController.h"
#include "client/lobby/shop/AProductUIController.h"
#include "client/lobby/tribes/EnterTribe.h"
#include "engine/scene/Runtime.h"

using Tr = CultureManager::Tr;

static constexpr double patience = 10; // seconds

void MemberTribeSettingsController::Describe(engine::Fields& fields)
{
    fields(NAMED(tribeInfo, roleHeader, roleText, bottomText, nameRow, guestRow, accessRow, allowGuests, extensions,
        extensionTemplate));
    fields.Operation("OnNameTribeClicked", &MemberTribeSettingsController::OnNameTribeClicked);
    fields.Operation("OpenAccess", &MemberTribeSettingsController::OpenAccess);
    fields.Operation("OnBottomButton", &MemberTribeSettingsController::OnBottomButton);
}

void MemberTribeSettingsController::OnCreate()
{
    // The switch says that guests are allowed while the setting says that an invitation is
    // required, hence the negation.
    Listen(allowGuests->changed, [this](bool allowed) { OnTribeRequiresInvitationChanged(!allowed); });
    // The shop may be missing, and then there are no extension rows to update.
    if (auto* shop = menu().shop())
        Listen(shop->tribeExtensionsChanged, &MemberTribeSettingsController::ShowExtensions);
}

MemberTribeDetailsMenuController& MemberTribeSettingsController::menu() const
{
    return *object().GetInParents<MemberTribeDetailsMenuController>();
}

// --- What is shown

static double DaysUntil(const engine::DateTime& time)
{
    // Days as a fraction, negative once the time has passed; 86400 is the number of seconds in a
    // day.
    return std::chrono::duration<double>(time.time - std::chrono::system_clock::now()).count() / 86400;
}

// Rounds up, so a started day counts as a whole one: 2.3 days are shown as 3. One day or less gets
// its own wording, and no time left is shown in red.
static std::string DescribePaidTime(const engine::DateTime& paidUntil)
{
    const double days = DaysUntil(paidUntil);
    if (days <= 0)
        return MembershipTexts::Red(Tr::ui("This tribe has no paid time for playing left.")) + "\n";
    if (days <= 1)
        return Tr::Line("This tribe has less than one day of paid time left.");
    return Tr::Line("This tribe has {0} days of paid time left.", int(std::ceil(days)));
}

std::string MemberTribeSettingsController::DescribeTribe() const
{
    const TribeInfo& tribe = menu().tribe();
    std::string text = Tr::Line("Name: {0:tribeName}", tribe.tribeDisplayName());
    // The bonus age is told by its level, the others by progress in percent, for which the
    // fraction is multiplied by 100.
    text += Tr::Line(
        "Technology stage: {0}", tribe.eTechLevel() == TechLevel::bonus_age
                                     ? CultureManager::Localize(tribe.eTechLevel(), tribe.bonusLevel())
                                     : CultureManager::Localize(tribe.progressInCurrAge() * 100, tribe.eTechLevel()));
    // The details come later than the tribe, so these lines are missing until the fetch is done
    // and the menu refreshes.
    if (const auto& details = menu().details())
        text += Tr::Line("Member count: {0}", details->numMembers) +
                Tr::Line("Creation date: {0}", DateText(details->createTime));
    if (tribe.paidUntil)
        text += DescribePaidTime(*tribe.paidUntil);
    // A ban with an end date names the date; one without is described as permanent.
    if (tribe.banned && tribe.bannedUntil)
        text += MembershipTexts::Red(
            CultureManager::Format(Tr::ui("This tribe (id: {0}) has a system-wide ban until {1:date}."),
                std::to_string(tribe.tribeId), DateText(*tribe.bannedUntil)));
    else if (tribe.banned)
        text += MembershipTexts::Red(CultureManager::Format(
            Tr::ui("This tribe (id: {0}) has a permanent system-wide ban."), std::to_string(tribe.tribeId)));
    return text;
}

// Returns an untranslated text with a place for the date, which Show fills with stateTime.
// Ownership goes before the state, so an owner gets the leader's text whatever his state is.
static const char* DescribeRole(const PlayersOwnMembership& own)
{
    if (own.role == EPlayerRole::owner)
        return "You have been the tribe leader since {0}";
    switch (own.state)
    {
        case EMembershipState::rejected: return "You were rejected on {0:date}";
        case EMembershipState::removed: return "Your membership ended on {0:date}";
        case EMembershipState::applying: return "You applied on {0:date}";
        // Leaves the switch, because an accepted member's text depends on his role.
        case EMembershipState::accepted: break;
    }
    return own.role == EPlayerRole::admin ? "You have been a tribe co-leader since {0}"
                                          : "You have been a tribe member since {0}";
}

// Brings every control in line with the menu's tribe and membership. It is also the way to undo a
// change on screen that the server didn't accept.
void MemberTribeSettingsController::Show()
{
    const TribeInfo& tribe = menu().tribe();
    const PlayersOwnMembership& own = menu().ownMembership();
    const bool owns = own.role == EPlayerRole::owner, isMember = own.state == EMembershipState::accepted;
    tribeInfo->text(DescribeTribe());
    roleHeader->text(Tr::ui(owns ? "Tribe Leader Controls" : "Your role in this tribe"));
    roleText->text(CultureManager::Format(Tr::ui(DescribeRole(own)), DateText(own.stateTime)));
    // Offered only while the tribe has no name from its owner, as a name can be given once.
    nameRow->active(owns && !tribe.banned && tribe.tribeNameFromOwner.empty());
    guestRow->active(owns ? !tribe.banned : isMember && own.role == EPlayerRole::admin);
    accessRow->active(owns && !tribe.banned);
    if (auto* shop = menu().shop())
        shop->Initialize(); // it may have failed to learn what there is
    ShowExtensions();
    // Set without notifying, or painting the tab would look like a click by the player.
    allowGuests->isOn(!tribe.requireInvitation, engine::Notify::No);
    // The same button serves three cases, and OnBottomButton picks the action by the same role.
    bottomText->text(Tr::ui(owns ? "Transfer tribe leadership" : isMember ? "Leave this tribe" : "Clear slot"));
}

// --- More days

void MemberTribeSettingsController::ShowExtensions()
{
    // The old rows are destroyed first, so repeated calls don't pile up copies.
    for (auto& row : rows)
        engine::Destroy(row.get());
    rows.clear();
    auto* shop = menu().shop();
    // The shop may report a change before any tribe has been shown. isShown has to be tested
    // before the membership and the tribe, which both read through the shown pointer.
    if (!shop || !menu().isShown() || menu().ownMembership().role != EPlayerRole::owner || menu().tribe().banned)
        return;
    for (const IShopPanel::TribeExtensionIAP& offer : shop->GetTribeExtensionIAPs())
    {
        engine::SceneObject& row = engine::Copy(*extensionTemplate, extensions.get());
        rows.push_back(&row);
        row.child("text")->Get<engine::Text>()->text(
            CultureManager::Format(Tr::ui("Purchase {0} more days for this tribe"), offer.def.quantity));
        // The offer is captured by value, since the loop's reference is gone when the button is
        // clicked.
        row.Get<AProductUIController>()->Initialize(
            offer.def, offer.localPriceText, [this, offer](auto&) { OnClickTribeExtensionButton(offer); });
    }
}

// Refuses if the days left, rounded up, have reached the limit: 179.2 days count as 180 and are
// refused, exactly 179 are not. The days on offer are not added in, and a tribe without a paid
// time passes.
void MemberTribeSettingsController::OnClickTribeExtensionButton(const IShopPanel::TribeExtensionIAP& offer)
{
    constexpr int mostDays = 180;
    const TribeInfo& tribe = menu().tribe();
    if (tribe.paidUntil && std::ceil(DaysUntil(*tribe.paidUntil)) >= mostDays)
        return menu().lobby().Tell("You cannot buy more days now");
    menu().shop()->PurchaseTribeExtension(offer, tribe.tribeId);
}

// --- The tribe's name, which it gets once

void MemberTribeSettingsController::AskForTribeName(const char* complaint)
{
    // The id is read when the name is confirmed and goes both into the request and into
    // ChangeSetting, which compares it with the answer. A complaint from a refused attempt is
    // passed along to the new question.
    AskForName(menu().lobby(),
        {"Give your tribe a unique name", "Type tribe name",
            [this](const std::string& name)
            {
                const int id = menu().tribe().tribeId;
                menu().lobby().Start(ChangeSetting(id, HeadService::SetTribeUniqueName(id, name)));
            }},
        complaint);
}

// --- Guests

void MemberTribeSettingsController::OnTribeRequiresInvitationChanged(bool requireInvitation)
{
    const TribeInfo& tribe = menu().tribe();
    // Nothing to send if the switch only returned to the value the tribe already has.
    if (tribe.requireInvitation == requireInvitation)
        return;
    menu().lobby().Start(
        ChangeSetting(tribe.tribeId, HeadService::SetTribeRequiresInvitation(tribe.tribeId, requireInvitation)));
}

void MemberTribeSettingsController::OpenAccess()
{
    // Looked up beside the menu with inactive objects included, because that panel may be hidden
    // at this time.
    auto* access = menu().object().parent()->GetInChildren<TribeSettingsController>(engine::Inactive::Include);
    menu().lobby().HidePanels();
    access->Show(menu().sharedTribe());
}

// --- Answers

engine::Routine MemberTribeSettingsController::ChangeSetting(int tribeId, Asking<TribeChangeSettingsResultDTO> request)
{
    const auto result = co_await menu().lobby().Wait(std::move(request), patience);
    // Worked out after the wait, since both the panel and its tribe may have changed meanwhile.
    const bool stillShown = activeAndEnabled() && menu().tribe().tribeId == tribeId;
    if (!result)
    {
        if (stillShown)
            Show(); // the switch goes back
        co_return menu().lobby().Tell(result.reason());
    }
    const auto& tribe = result->updatedTribe;
    // An answer without an error still counts as failed if it lacks the tribe or the membership,
    // or is about another tribe. The error is then none, which ends in the general message.
    if (result->error != TribeChangeSettingsResultDTO::Error::none || !tribe || !tribe->ownMembership ||
        tribe->tribeId != tribeId)
        co_return OnChangeSettingsFailed(result->error);
    if (tribe->ownMembership->role == EPlayerRole::owner)
        TribeSlotManager::Current().AddOrUpdateOwnedTribe(tribe);
    else
        TribeSlotManager::Current().AddOrUpdateMemberTribe(tribe);
    // The details are not fetched again if they already belong to this tribe, as a changed setting
    // leaves the people as they were.
    if (stillShown)
        menu().Show(tribe, false);
}

void MemberTribeSettingsController::OnChangeSettingsFailed(TribeChangeSettingsResultDTO::Error error)
{
    using Error = TribeChangeSettingsResultDTO::Error;
    // Puts the controls back to the stored values before anything is told or asked.
    Show();
    switch (error)
    {
        case Error::already_named: return menu().lobby().Tell("This tribe has been named already");
        // A bad name leads straight to the question again, with the reason, so the owner can try
        // another.
        case Error::name_not_unique: return AskForTribeName("The name is already taken");
        case Error::name_bad_length: return AskForTribeName("The name is not in the valid length range");
        case Error::forbidden:
            menu().BackToTribes();
            return menu().lobby().Tell(
                "You don't have permissions for this action. Please refresh and check your role in the tribe.");
        // Reached when the answer was unusable though it named no error; goes on to the general
        // message.
        case Error::none: break;
    }
    menu().lobby().Tell("Something went wrong. Please try again.");
}

// --- Giving away, leaving

void MemberTribeSettingsController::OnBottomButton()
{
    const PlayersOwnMembership& own = menu().ownMembership();
    const bool owns = own.role == EPlayerRole::owner;
    const char* question =
        owns ? "Do you wish to transfer leadership of this tribe and become a regular member instead?"
        : own.state == EMembershipState::accepted ? "Do you wish to quit this tribe?"
                                                  : "Do you wish to withdraw your application for membership?";
    AskPlayer(menu().lobby(), Tr::ui(question), "OK",
        [this, owns]
        {
            // The tab may have been closed while the question was open; the answer is then
            // dropped.
            if (!object().activeInTree())
                return;
            if (owns)
                menu().StartTransferring();
            else
                menu().lobby().Start(QuitMemberTribe(menu().sharedTribe()));
        });
}

// Takes the shared tribe by value, which keeps it alive through the wait even if the menu turns to
// another one.
engine::Routine MemberTribeSettingsController::QuitMemberTribe(ILobby::Tribe tribe)
{
    const auto answer = co_await menu().lobby().Wait(HeadService::QuitTribeMembership(tribe->tribeId), patience);
    if (!answer)
        co_return menu().lobby().Tell(answer.reason());
    // The slot is cleared only after the server has agreed, and even if the panel was closed
    // meanwhile. A failed request leaves it as it was.
    TribeSlotManager::Current().RemoveMemberTribe(*tribe);
    if (activeAndEnabled())
        menu().BackToTribes();
}
