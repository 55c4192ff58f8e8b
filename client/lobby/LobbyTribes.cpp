#include "client/core/text/CultureManager.h"
#include "client/head/HeadRequests.h"
#include "client/lobby/TempLobbyUIController.h"
#include "client/lobby/tribes/ServerSelectionController.h"
#include "client/session/servers/GameServerManager.h"
#include "engine/scene/Runtime.h"

// What the lobby does with tribes: playing there, and the operations of the head server that its panels share.

void TempLobbyUIController::Play(const Tribe& tribe, const std::string& guestCode, const std::string& option)
{
    HidePanels();
    if (!guestCode.empty())
        TribeSlotManager::Current().cachedGuestInvitationCode(guestCode);
    ConnectToServer(
        tribe->endpoint, tribe->localizedName.text(), option, tribe->gameMode, tribe->status == "open_session");
}

void TempLobbyUIController::ConnectToServer(const std::string& serverID, const std::string& defaultName,
    const std::string& joinToken, const std::string& gameMode, bool continuation)
{
    if (GameServerManager::Current().SelectServer(
            HeadService::token(), serverID, joinToken, defaultName, gameMode, continuation))
        engine::Runtime::Current().LoadScene("game");
}

void TempLobbyUIController::OnRecvTribesData(bool ok, const TribeList& data)
{
    if (!ok || !data)
        return Tell("Network problem. Please try again later.");
    if (data->pollTime > 0) // else it would be asked without a pause
        serverSelectionController->pollTime = data->pollTime;
    serverSelectionController->Show(false);
}

// Hands the new list on, then tells whether there was one.
HeadService::TribesDone TempLobbyUIController::ThenTell(Changed changed)
{
    return [this, changed](bool ok, const TribeList& data)
    {
        OnRecvTribesData(ok, data);
        if (changed)
            changed(ok);
    };
}

static bool IsAwake(int tribeId)
{
    const auto& visible = TribeSlotManager::Current().allVisibleTribes;
    return visible &&
           std::any_of(visible->begin(), visible->end(),
               [&](const TribeSlotManager::Tribe& tribe)
               { return tribe->tribeId == tribeId && (tribe->status == "starting" || tribe->status == "online"); });
}

void TempLobbyUIController::WakeupTribe(
    int tribeId, double timeoutSeconds, std::function<void(int tribeId, bool ok)> wakeupOK)
{
    TryStartBlockingAction(
        HeadService::WakeupTribe(tribeId, ThenTell({})), timeoutSeconds,
        [tribeId, wakeupOK] { wakeupOK(tribeId, IsAwake(tribeId)); }, TimeoutPopup(), false);
}

void TempLobbyUIController::SaveMemberTribeInSlot(const std::string& code, int slotIndex, double timeoutSeconds)
{
    auto show = [this, slotIndex](bool)
    {
        for (const Tribe& tribe : TribeSlotManager::Current().memberTribes)
            if (tribe->ownMembership->slotIndex == slotIndex)
                return ShowTribe(tribe);
    };
    TryStartBlockingAction(
        HeadService::SaveMemberTribeInSlot(code, slotIndex, ThenTell(show)), timeoutSeconds, {}, {}, false);
}

// --- Invitation codes

static void TellRedeemed(bool ok, const engine::HttpAnswer* exchange, const ILobby::Redeemed& tell)
{
    std::optional<TribeRedeemed> redeemed;
    if (ok)
        redeemed = HeadRequests::Read<TribeRedeemed>(*exchange);
    int status = exchange ? exchange->status : 0;
    const auto& own = TribeSlotManager::Current();
    if (!redeemed || !redeemed->tribe)
        tell(false, status == 410 ? "invalid_code" : status == 423 ? "disabled_code" : "general_error", nullptr);
    else if (own.IsOwnedTribe(redeemed->tribe->tribeId))
        tell(false, "own_tribe", redeemed->tribe);
    else if (own.IsMemberTribe(redeemed->tribe->tribeId))
        tell(false, "member_already", redeemed->tribe);
    else
        tell(true, redeemed->role, redeemed->tribe);
}

void TempLobbyUIController::RedeemInvitationCode(
    const std::string& code, double timeoutSeconds, Redeemed redeemCb, Callback timeoutCb, bool block)
{
    auto answered = [redeemCb](bool ok, const engine::HttpAnswer* exchange) { TellRedeemed(ok, exchange, redeemCb); };
    TryStartBlockingAction(
        HeadService::RedeemInvitationCode(code, answered), timeoutSeconds, {}, std::move(timeoutCb), !block);
}

bool TempLobbyUIController::CreateFriendInvitationCode(
    int tribeId, double timeoutSeconds, Created createCb, Callback timeoutCb)
{
    auto answered = [createCb](bool ok, const engine::HttpAnswer* exchange)
    {
        auto details = ok ? HeadRequests::Read<TribeMemberDetailsDTO>(*exchange) : std::nullopt;
        if (details)
            createCb(true, details->invitationCode);
        else
            createCb(false, exchange && exchange->status == 429 ? "too_many_requests" : "general_error");
    };
    return TryStartBlockingAction(
        HeadService::CreateFriendInvitationCode(tribeId, answered), timeoutSeconds, {}, std::move(timeoutCb), false);
}

// --- Who may come in

bool TempLobbyUIController::EnablePublicAccessForTribe(
    int tribeId, bool enable, double timeoutSeconds, Changed enableCb, Callback timeoutCb)
{
    return TryStartBlockingAction(
        HeadService::EnablePublicAccessForTribe(tribeId, enable, ThenTell(std::move(enableCb))), timeoutSeconds, {},
        std::move(timeoutCb), false);
}

bool TempLobbyUIController::EnableGuestAccessForTribe(
    int tribeId, bool enable, double timeoutSeconds, Changed enableCb, Callback timeoutCb)
{
    return TryStartBlockingAction(
        HeadService::EnableGuestAccessForTribe(tribeId, enable, ThenTell(std::move(enableCb))), timeoutSeconds, {},
        std::move(timeoutCb), false);
}

bool TempLobbyUIController::RecreateGuestInvitationCode(
    int tribeId, double timeoutSeconds, Changed createCb, Callback timeoutCb)
{
    return TryStartBlockingAction(HeadService::RecreateGuestInvitationCode(tribeId, ThenTell(std::move(createCb))),
        timeoutSeconds, {}, std::move(timeoutCb), false);
}
