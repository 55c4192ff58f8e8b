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
