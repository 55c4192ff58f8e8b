/*
 * Shows servers from a JSON answer held in a field, and the player's tickets. OnStart listens to
 * the list before filling it, so the first fill already draws the rows; a click selects a server
 * and draws all rows again, which moves the check mark. Tickets go another way: GetTicket saves
 * one to the preferences, and ShowTickets reads them back from there.
 */
#include "client/wings/session/ServerListShow.h"

#include "engine/store/Json.h"

void ServerListShow::Describe(engine::Fields& fields)
{
    fields(NAMED(response, group, row, tickets));
    fields.Operation("GetTicket", &ServerListShow::GetTicket);
}

void ServerListShow::OnStart()
{
    Listen(list.refreshedEvent, &ServerListShow::ShowServers);
    group->SetTierDescription({.en = "For everybody", .zh = "谁都可以来"});
    // An answer that cannot be read or reports no success leaves the list empty, but the tickets
    // are still shown.
    if (auto answer = engine::FromJson<GetGameServersResponse>(response); answer && answer->success)
        list.SetRawServerList(std::move(answer->servers));
    ShowTickets();
}

void ServerListShow::ShowServers()
{
    engine::DestroyChildren(group->rows());
    for (const ListedGameServer& server : list.serverList())
    {
        SkinnableButton& line = engine::Copy(*row, &group->rows());
        line.object().active(true);
        line.object().GetInChildren<engine::Text>()->text(
            fmt::format("{}{} {}/{}", server.serverId == GameServerList::lastlyUsedServerId() ? "✓ " : "", server.name,
                server.currPlayers, server.maxPlayers));
        // Keeps a copy of the id and looks the server up on the click, since a reference into the
        // list would not survive a new list.
        Listen(line.onClick,
            [this, id = server.serverId]
            {
                GameServerList::Select(*list.FindServerInfo(id));
                ShowServers();
            });
    }
}

void ServerListShow::GetTicket()
{
    constexpr int64_t minute = 60'000;
    // A temporary object is enough, because Add saves at once. The time in milliseconds serves as
    // the ticket's id.
    EventTickets().Add({.eventId = "feast",
        .ticketId = std::to_string(EventTickets::Now()),
        .description = "丰收节",
        .expireMills = EventTickets::Now() + minute});
    ShowTickets();
}

void ServerListShow::ShowTickets()
{
    std::string text;
    // Read afresh so that expired tickets drop out. The seconds are cut, not rounded: 59,999 ms
    // show as 59 s, and stay so until the next call.
    const EventTickets saved;
    for (const EventTicket& ticket : saved.tickets())
        text += fmt::format("{} {} s\n", ticket.description, (ticket.expireMills - EventTickets::Now()) / 1000);
    tickets->text(text);
}
