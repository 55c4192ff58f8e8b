/*
 * Reads the list of head servers once, when the manager is first used, and lets callers pick one
 * by name or step through its proxies. The pointers handed out lead into the shared list, so a
 * step made with next() is seen by everyone who holds that server, and modifyEndpoint follows it.
 */
#include "client/session/servers/HeadServerManager.h"

#include "client/contracts/RegionName.h"
#include "engine/content/Templates.h"
#include "engine/net/WebAddress.h"

HeadServerManager& HeadServerManager::Current()
{
    static HeadServerManager manager;
    return manager;
}

HeadServerManager::HeadServerManager()
{
    Regions regions;
    engine::Templates::Current().ReadRecord("HeadServers", regions);
    servers = std::move(regions.servers);
}

void HeadServerManager::Regions::Describe(engine::Fields& fields) { fields("server", servers); }

void HeadServerManager::HeadServerInfo::Describe(engine::Fields& fields)
{
    fields("name", name);
    fields("domain", domain);
    fields("proxy", proxies);
}

std::vector<HeadServerManager::HeadServerInfo*> HeadServerManager::GetVisibleHeadServers()
{
    std::vector<HeadServerInfo*> visible;
    for (HeadServerInfo& server : servers)
        if (!IsPreviewRegion(server.name))
            visible.push_back(&server);
    return visible;
}

// An unknown name gives the first server in the list; null comes back only when the list is empty.
HeadServerManager::HeadServerInfo* HeadServerManager::GetHeadServerByName(std::string_view name)
{
    for (HeadServerInfo& server : servers)
        if (server.name == name)
            return &server;
    return servers.empty() ? nullptr : &servers.front();
}

// Index 0 means no proxy. With two proxies the calls go to 1, 2 and back to 0, where false tells
// that all have had their turn.
bool HeadServerManager::HeadServerInfo::next()
{
    index = (index + 1) % (proxies.size() + 1);
    return index != 0;
}

std::string HeadServerManager::HeadServerInfo::modifyEndpoint(const std::string& endpoint) const
{
    // Only the host is exchanged and the port stays: if the domain's host is "main" and that of
    // the base URL "alt", then "main:80" becomes "alt:80". Endpoints on other hosts are returned
    // unchanged.
    auto from = engine::WebAddress::Parse(domain), to = engine::WebAddress::Parse(baseUrl());
    if (!index || !from || !to || !endpoint.starts_with(from->host))
        return endpoint;
    return to->host + endpoint.substr(from->host.size());
}
