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

void TempLobbyUIController::OnRecvTribesData(const HeadAnswer<PlayerAwareTribesDTO>& data)
{
    if (!data)
        return Tell(data.reason("Network problem. Please try again later."));
    if (data->pollTime > 0) // else it would be asked without a pause
        serverSelectionController->pollTime = data->pollTime;
    serverSelectionController->Show(false);
}

// ====== Old forms

HeadService::TribesDone TempLobbyUIController::ThenTell(Changed changed)
{
    return [this, changed](bool ok, const TribeList& data)
    {
        OnRecvTribesData({ok ? EHeadError::none : EHeadError::network_error, 0, data});
        if (changed)
            changed(ok);
    };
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
