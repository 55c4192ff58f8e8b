/*
 * Lists the clans of a tribe in chunks: the first comes with Show, later ones are fetched when the
 * player asks for more, and AppendClans puts both below what is already there. Show leaves a
 * filled list alone, so Clear has to come first when the tribe changes.
 */
#include "client/lobby/members/TribeClanHistoryViewController.h"

#include "client/core/text/CultureManager.h"
#include "client/head/HeadService.h"
#include "client/lobby/ILobby.h"

using Tr = CultureManager::Tr;

void TribeClanHistoryViewController::Describe(engine::Fields& fields)
{
    fields(NAMED(description, clanRoot, loadClanButton, clanTemplate));
    fields.Operation("OnLoadMoreClansClicked", &TribeClanHistoryViewController::OnLoadMoreClansClicked);
}

void TribeClanHistoryViewController::Clear()
{
    for (auto& clan : clans)
        engine::Destroy(&clan->object());
    clans.clear();
    loadClanButton->object().active(false);
}

void TribeClanHistoryViewController::Show(const ClanChunk& topChunk)
{
    description->text(
        Tr::ui(topChunk.clans.empty() ? "This tribe has not created any clans yet (not started any play sessions)."
                                      : "The clans (play sessions) created by this tribe:"));
    if (clans.empty())
        AppendClans(topChunk);
}

void TribeClanHistoryViewController::AppendClans(const ClanChunk& chunk)
{
    for (const ClanStats& clan : chunk.clans)
    {
        clans.push_back(&engine::Copy(*clanTemplate, clanRoot.get()));
        clans.back()->Show(clan);
    }
    idForNextChunk = chunk.idForNextChunk;
    // A further page can be asked for only while there is an id for it: a negative id or an empty
    // chunk ends the list.
    loadClanButton->object().active(!chunk.clans.empty() && idForNextChunk >= 0);
}

void TribeClanHistoryViewController::OnLoadMoreClansClicked() { Start(LoadMoreClans()); }

engine::Routine TribeClanHistoryViewController::LoadMoreClans()
{
    ILobby& lobby = *object().GetInParents<ILobby>();
    auto chunk = co_await lobby.Wait(HeadService::GetClanChunkData(idForNextChunk), 10);
    // The id and the button are left as they were, so another click asks for the same page.
    if (!chunk)
        co_return lobby.Tell(chunk.reason());
    AppendClans(*chunk);
}
