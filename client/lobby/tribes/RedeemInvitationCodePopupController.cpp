/*
 * Turns a typed invitation code into a tribe card and, for a member code, into rows of slots to
 * save it in. A click starts Redeem, which asks the head server and hands each answer to
 * OnRedeemed; that draws the result and decides whether the asking goes on. Show has to come
 * first, as it sets the lobby that the later steps use. Saving runs as a routine of the lobby and
 * ends by showing the saved tribe.
 */
#include "client/lobby/tribes/RedeemInvitationCodePopupController.h"

#include "client/core/text/CultureManager.h"
#include "engine/scene/Runtime.h"

using Tr = CultureManager::Tr;

static constexpr double patience = 60; // seconds

void RedeemInvitationCodePopupController::Describe(engine::Fields& fields)
{
    fields(NAMED(codeInputDescription, codeInputField, redeemButton, outputsRoot, outputMessage, tribeRow, slotOptions,
        slotDescription, slotRowTemplate, slotRowRoot));
}

static bool isValidCharInCode(char32_t c)
{
    return (c >= '0' && c <= '9') || (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z') || c == '=' || c == '+';
}

void RedeemInvitationCodePopupController::OnCreate()
{
    codeInputField->limit(kCodeLength);
    codeInputField->filter = [](const std::string&, int, char32_t c) { return isValidCharInCode(c) ? c : 0; };
    Listen(redeemButton->onClick, &RedeemInvitationCodePopupController::OnRedeemCodeClicked);
}

void RedeemInvitationCodePopupController::Show(ILobby& owner)
{
    object().active(true);
    lobby = &owner;
    codeInputDescription->text(CultureManager::Format(Tr::ui("use_invitation_code_desc"), "\n"));
    codeInputField->text("");
    codeInputField->placeholderText(Tr::ui("Enter the code"));
    outputsRoot->active(false);
}

void RedeemInvitationCodePopupController::OnRedeemCodeClicked()
{
    // Stopped before the length is checked; otherwise a late answer for the former code could draw
    // over the error for the new one.
    repeating.Stop();
    outputMessage->text("");
    const std::string code = codeInputField->text();
    // This counts bytes, which equals characters here because the filter admits nothing but ASCII.
    if (code.size() != kCodeLength)
        return OnReceiveError(Tr::ui("Invalid code, please try again"));
    repeating = Start(Redeem(code));
}

// --- What the code opens

engine::Routine RedeemInvitationCodePopupController::Redeem(std::string code)
{
    // The first question goes through the lobby's Wait with a time limit; the repeats below are
    // plain calls. Each repeat starts five seconds after the previous answer was handled. A busy
    // answer ends the loop without being drawn.
    auto redeemed = co_await lobby->Wait(HeadService::RedeemInvitationCode(code), patience);
    while (redeemed.error() != EHeadError::busy && OnRedeemed(code, redeemed))
    {
        co_await engine::Seconds(5);
        redeemed = co_await HeadService::RedeemInvitationCode(code);
    }
}

void RedeemInvitationCodePopupController::OnReceiveError(const std::string& error)
{
    outputsRoot->active(true);
    tribeRow->object().active(false);
    slotOptions->active(false);
    outputMessage->text("<color=red>" + error + "</color>");
}

bool RedeemInvitationCodePopupController::OnRedeemed(const std::string& code, const HeadAnswer<TribeRedeemed>& redeemed)
{
    // For answers that asking again would not change: shows the reason and ends the loop.
    auto refuse = [this](const std::string& reason)
    {
        OnReceiveError(reason);
        return false;
    };
    // Both status codes are checked before the test for a missing tribe. Without that order, a
    // refusal that carries no tribe would be reported as network trouble and asked again.
    if (redeemed.status() == 410)
        return refuse(Tr::ui("This code is invalid in this region (or has expired)."));
    if (redeemed.status() == 423)
        return refuse(Tr::ui("This code is currently disabled by the tribe owner."));
    if (!redeemed || !redeemed->tribe)
    {
        OnReceiveError(Tr::ui("Network problem. Please try again later."));
        // Trouble may pass, so the loop goes on, and a later good answer replaces the error.
        return true;
    }
    const ILobby::Tribe& tribe = redeemed->tribe;
    const auto& own = TribeSlotManager::Current();
    if (own.IsOwnedTribe(tribe->tribeId))
        return refuse(CultureManager::Format(
            Tr::ui("This invitation code is for your own tribe '{0}'"), tribe->tribeDisplayName()));
    if (own.IsMemberTribe(tribe->tribeId))
        return refuse(
            CultureManager::Format(Tr::ui("You are already a member of the tribe '{0}'"), tribe->tribeDisplayName()));

    const bool forMembers = redeemed->role == "member";
    outputsRoot->active(true);
    outputMessage->text(
        CultureManager::Format(Tr::ui(forMembers ? "found_member_code_desc" : "found_guest_code_desc"), "\n"));
    tribeRow->object().active(true);
    // A member code is not handed to the card, which is for entering as a guest; a guest code is,
    // since entering needs it.
    tribeRow->SetAsPublicGuest(tribe, *lobby, forMembers ? "" : code);
    if (forMembers && tribe->requireInvitation)
        tribeRow->DisablePlayButton(); // the code is none for guests; from its slot the tribe can be entered
    slotOptions->active(forMembers);
    // This happens with each answer, so the rows follow changes in the player's memberships while
    // the panel is open.
    if (forMembers)
        SetupMemberSlots(code);
    return true;
}

// --- Slots for members. The first free one is offered as well.

void RedeemInvitationCodePopupController::SetupMemberSlots(const std::string& code)
{
    // Old rows and their connections go together, or they would pile up with each repeated answer.
    engine::DestroyChildren(*slotRowRoot);
    saves.clear();
    slotDescription->text(CultureManager::Format(Tr::ui("save_member_tribe_desc"), "\n"));
    int free = 0;
    for (const ILobby::Tribe& tribe : TribeSlotManager::Current().memberTribes) // by their slots
    {
        const int slot = tribe->ownMembership->slotIndex;
        // Counts up as long as the slots follow each other without a gap: with slots 0, 1 and 3
        // taken, free becomes 1, then 2, and stays 2. This relies on ascending order; with 1
        // before 0 it would end at 1, which is taken.
        free += slot == free;
        AddSlot(code, slot, tribe->tribeDisplayName(), "Overwrite");
    }
    AddSlot(code, free, Tr::ui("empty"), "Save");
}

engine::Routine RedeemInvitationCodePopupController::SaveInSlot(std::string code, int slotIndex)
{
    auto tribes = co_await lobby->Wait(HeadService::SaveMemberTribeInSlot(code, slotIndex), patience);
    if (constexpr int conflict = 409; tribes.status() == conflict) // only the server knows how many there are
        co_return lobby->Tell("Your tribe membership slots are full. Please clear one before you apply again.");
    // The lobby gets the answer even when it failed. It comes before the search below, which looks
    // in the member tribes for the slot just written.
    lobby->OnRecvTribesData(tribes);
    if (!tribes)
        co_return;
    for (const ILobby::Tribe& tribe : TribeSlotManager::Current().memberTribes)
        if (tribe->ownMembership->slotIndex == slotIndex)
            co_return lobby->ShowTribe(tribe);
}

void RedeemInvitationCodePopupController::AddSlot(
    const std::string& code, int slotIndex, const std::string& tribe, const char* button)
{
    ServerSlotRowController& row = engine::Copy(*slotRowTemplate, slotRowRoot.get());
    row.serverName->text(tribe);
    row.confirmButton->object().GetInChildren<engine::Text>()->text(Tr::ui(button));
    // The code and the slot are captured by value because the click comes after this call has
    // returned.
    saves.push_back(row.confirmButton->onClick.Add(
        [this, code, slotIndex]
        {
            lobby->HidePanels();
            // Started on the lobby, because this panel's own routines are meant to last while it
            // is open, and it has just been told to close.
            lobby->Start(SaveInSlot(code, slotIndex));
        }));
}
