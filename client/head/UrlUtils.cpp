/*
 * Finds the head server of the chosen region anew for each address and moves between its proxies
 * or to a preview region. The region setting is the shared state, and looking up a server may
 * correct it.
 */
#include "client/head/UrlUtils.h"

#include "client/contracts/RegionName.h"
#include "client/core/settings/GlobalSettingsManager.h"
#include "engine/base/Log.h"

using HeadServerInfo = HeadServerManager::HeadServerInfo;

HeadServerInfo* UrlUtils::getCurrentHeadServer()
{
    auto& settings = GlobalSettingsManager::Current();
    HeadServerInfo* server = HeadServerManager::Current().GetHeadServerByName(settings.region());
    // The lookup can return a server of another name; the setting then follows it.
    if (server && server->name != settings.region())
        settings.region(server->name);
    return server;
}

std::string UrlUtils::getHeadServerUrl()
{
    HeadServerInfo* server = getCurrentHeadServer();
    // Without a server, an address is just its path, such as "/gameserver/list".
    return server ? server->apiUrl() : "";
}

bool UrlUtils::moveUrlToNextProxy()
{
    HeadServerInfo* server = getCurrentHeadServer();
    return server && server->next();
}

bool UrlUtils::SelectPreviewRegion()
{
    auto& settings = GlobalSettingsManager::Current();
    if (IsPreviewRegion(settings.region()))
        return false;
    std::string preview = settings.region() + std::string(previewRegionEnding);
    HeadServerInfo* server = HeadServerManager::Current().GetHeadServerByName(preview);
    // A substitute server doesn't count as a preview region, so the name must match.
    if (!server || server->name != preview)
        return false;
    settings.region(preview);
    engine::Log::Information("Change to preview region: {}", preview);
    return true;
}
