#pragma once

#include "engine/base/Standard.h"

namespace engine
{
class Fields;
}

// The regions with their head servers, from content/HeadServers.xml. Each can have a preview region beside it.
class HeadServerManager
{
public:
    // One region: its address, and others to try when the network doesn't let that one through.
    struct HeadServerInfo
    {
        std::string name;
        std::string domain; // scheme and host
        std::vector<std::string> proxies;

        const std::string& baseUrl() const { return index ? proxies[index - 1] : domain; }
        std::string apiUrl() const { return baseUrl() + "/api/v1"; }
        bool next(); // goes to the next address; false when that is the domain again
        // The endpoint of a game server behind the domain, as it is reached by way of the proxy in use.
        std::string modifyEndpoint(const std::string& endpoint) const;

        void Describe(engine::Fields& fields);

    private:
        size_t index = 0; // 0: the domain, else a proxy, counted from 1
    };

    static HeadServerManager& Current();

    std::vector<HeadServerInfo*> GetVisibleHeadServers();       // those that are no previews
    HeadServerInfo* GetHeadServerByName(std::string_view name); // else the first; none when there are no regions

    // What the program shows a head server to be let in with a player's login. Never log it.
    const std::string& apiKey() const { return regions.apiKey; }

private:
    struct Regions
    {
        std::string apiKey;
        std::vector<HeadServerInfo> servers;
        void Describe(engine::Fields& fields);
    };
    HeadServerManager();

    Regions regions;
};
