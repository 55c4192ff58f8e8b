/*
 * Holds the one shared choice of game server. SelectServer replaces it as a whole, or leaves the
 * earlier choice untouched and returns false when the account token is empty.
 */
#include "client/session/servers/GameServerManager.h"

#include "client/core/settings/VersionManager.h"
#include "engine/base/Log.h"

GameServerManager& GameServerManager::Current()
{
    static GameServerManager manager;
    return manager;
}

bool GameServerManager::SelectServer(std::string uidToken, std::string endPoint, std::string joinToken,
    std::string defaultName, std::string gameMode, bool continuation)
{
    if (uidToken.empty())
    {
        engine::Log::Error("invalid uid");
        return false;
    }
    // The version is not the caller's to choose: it is read from VersionManager at this moment.
    selected = {.uidToken = std::move(uidToken),
        .addr = std::move(endPoint),
        .joinToken = std::move(joinToken),
        .version = std::to_string(VersionManager::Current().dataVersion()),
        .name = std::move(defaultName),
        .gameMode = std::move(gameMode),
        .continuation = continuation};
    return true;
}
