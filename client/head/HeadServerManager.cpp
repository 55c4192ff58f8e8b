/*
 * Reads the regions once, when Current() is first called, and hands out pointers into that one
 * list. next() moves a region on through its addresses, and baseUrl() and modifyEndpoint() follow
 * the index it leaves behind.
 */
#include "client/head/HeadServerManager.h"

#include "client/contracts/RegionName.h"
#include "engine/content/Templates.h"
#include "engine/net/WebAddress.h"

HeadServerManager& HeadServerManager::Current()
{
    static HeadServerManager manager;
    return manager;
}

HeadServerManager::HeadServerManager() { engine::Templates::Current().ReadRecord("HeadServers", regions); }

void HeadServerManager::Regions::Describe(engine::Fields& fields)
{
    fields(NAMED(apiKey));
    fields("server", servers);
}

void HeadServerManager::HeadServerInfo::Describe(engine::Fields& fields)
{
    fields(NAMED(name, domain));
    fields("proxy", proxies);
}

std::vector<HeadServerManager::HeadServerInfo*> HeadServerManager::GetVisibleHeadServers()
{
    std::vector<HeadServerInfo*> visible;
    for (HeadServerInfo& server : regions.servers)
        if (!IsPreviewRegion(server.name))
            visible.push_back(&server);
    return visible;
}

HeadServerManager::HeadServerInfo* HeadServerManager::GetHeadServerByName(std::string_view name)
{
    for (HeadServerInfo& server : regions.servers)
        if (server.name == name)
            return &server;
    return regions.servers.empty() ? nullptr : &regions.servers.front();
}

bool HeadServerManager::HeadServerInfo::next()
{
    // With two proxies the index goes 0, 1, 2 and back to 0; without proxies it stays 0, and the
    // answer is false at once.
    index = (index + 1) % (proxies.size() + 1);
    return index != 0;
}

std::string HeadServerManager::HeadServerInfo::modifyEndpoint(const std::string& endpoint) const
{
    auto from = engine::WebAddress::Parse(domain), to = engine::WebAddress::Parse(baseUrl());
    // On the domain itself, or when the endpoint belongs to another host, nothing changes. With
    // domain host "head" and proxy host "relay", "head:7000" becomes "relay:7000".
    if (!index || !from || !to || !endpoint.starts_with(from->host))
        return endpoint;
    return to->host + endpoint.substr(from->host.size());
}
