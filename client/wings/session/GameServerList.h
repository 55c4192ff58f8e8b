#pragma once

#include "client/session/servers/GameServerManager.h"
#include "engine/event/Event.h"
#include "engine/scene/Fields.h"

// A game server as a list of the head server describes it.
struct ListedGameServer : GameServerInfo
{
    int type = 0;
    int currPlayers = 0, maxPlayers = 0, currObservers = 0, maxObservers = 0;
    bool shutdown = false; // it is about to end
    std::string serverId;
    int port = 0;
    std::string loginCode;
    int64_t startTime = 0;
    std::string settingsJson;
    std::string extraId, extraAddr; // arrive behind id and address
    void Describe(engine::Fields& fields);

    void ProcessExtra();
};

struct GetGameServersResponse
{
    bool success = false;
    std::vector<ListedGameServer> servers;
    void Describe(engine::Fields& fields) { fields(NAMED(success, servers)); }
};

// The servers to choose among. The one that was chosen last is remembered.
class GameServerList
{
public:
    engine::Event<> refreshedEvent;

    void SetRawServerList(std::vector<ListedGameServer> servers);
    const std::vector<ListedGameServer>& serverList() const { return servers; }
    const ListedGameServer* FindServerInfo(std::string_view serverId) const;

    static void Select(const ListedGameServer& server); // joined by the next session
    static std::string lastlyUsedServerId();

private:
    std::vector<ListedGameServer> servers;
};
