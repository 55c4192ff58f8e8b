/*
 * Holds the latest list of servers and remembers which one was chosen. SetRawServerList replaces
 * the list, splits the extras off ids and addresses and only then fires refreshedEvent, so
 * listeners see and look up the short ids. Select hands the server to GameServerManager and saves
 * its id, which is still known after the list is replaced.
 */
#include "client/wings/session/GameServerList.h"

#include "engine/base/Text.h"
#include "engine/store/Preferences.h"

static constexpr std::string_view lastServerLabel = "LastlyUsedServerId";

void ListedGameServer::Describe(engine::Fields& fields)
{
    fields(NAMED(uidToken, addr, joinToken, version, name, gameMode, continuation, type, currPlayers, maxPlayers,
        currObservers, maxObservers, shutdown, serverId, port, loginCode, startTime, settingsJson));
}

// "7 lan" is the server 7 with the extra id "lan"; an extra address can be "none".
void ListedGameServer::ProcessExtra()
{
    auto take = [](std::string& text)
    {
        // The words are copies, because text, which they are cut from, is overwritten below.
        std::vector<std::string> words;
        for (std::string_view word : engine::Split(text, ' '))
            if (!word.empty())
                words.emplace_back(word);
        // Makes sure that both reads below have a word: "7" gives "7" and an empty extra, and an
        // empty text gives two empty ones. Words after the second are ignored.
        words.resize(std::max<size_t>(words.size(), 2));
        text = words[0];
        return words[1];
    };
    extraId = take(serverId);
    extraAddr = take(addr);
    if (extraAddr == "none")
        extraAddr.clear();
}

void GameServerList::SetRawServerList(std::vector<ListedGameServer> value)
{
    servers = std::move(value);
    // Once for each fresh list: a second pass would find "7" without its "lan" and empty extraId.
    for (ListedGameServer& server : servers)
        server.ProcessExtra();
    refreshedEvent();
}

// The result points into servers, so it is good only until the next SetRawServerList.
const ListedGameServer* GameServerList::FindServerInfo(std::string_view serverId) const
{
    const auto found = std::ranges::find(servers, serverId, &ListedGameServer::serverId);
    return found == servers.end() ? nullptr : &*found;
}

void GameServerList::Select(const ListedGameServer& server)
{
    GameServerManager::Current().selected = server;
    engine::Preferences::Player().SetText(lastServerLabel, server.serverId);
    engine::Preferences::Player().Save();
}

std::string GameServerList::lastlyUsedServerId() { return engine::Preferences::Player().GetText(lastServerLabel); }
