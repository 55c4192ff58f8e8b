/*
 * Brings the player from a card or a tutorial part into a running tribe. EnterTribe plays at once
 * if the tribe is up; otherwise a routine wakes it and watches the shared list in TribeSlotManager
 * until it is online. Clans found at random take another path: the search is awaited, and its
 * result is either played or explained to the player. The last functions do the same search
 * without a lobby and hand the server's data to a callback.
 */
#include "client/lobby/tribes/EnterTribe.h"

#include "client/head/HeadService.h"
#include "engine/scene/EnumNames.h"

// Pads with zeros, as in 2024-03-07.
std::string DateText(const engine::DateTime& time)
{
    auto date = time.date();
    return fmt::format("{:04}-{:02}-{:02}", int(date.year()), unsigned(date.month()), unsigned(date.day()));
}

// Only an accepted membership lends its role. One who has merely applied, or was removed, enters
// as a guest.
std::string RoleIn(const TribeInfo& tribe)
{
    const auto& own = tribe.ownMembership;
    bool accepted = own && own->state == EMembershipState::accepted;
    return std::string(engine::EnumNames<EPlayerRole>::Of(accepted ? own->role : EPlayerRole::guest));
}

// Null both when the list has not arrived yet and when the tribe is not online in it.
static ILobby::Tribe FindOnline(int tribeId)
{
    if (const auto& visible = TribeSlotManager::Current().allVisibleTribes)
        for (const auto& tribe : *visible)
            if (tribe->tribeId == tribeId && tribe->status == "online")
                return tribe;
    return nullptr;
}

// "starting" is enough here: it shows that the wake-up has taken effect, while FindOnline waits
// for the tribe to be ready.
static bool IsAwake(int tribeId)
{
    const auto& visible = TribeSlotManager::Current().allVisibleTribes;
    return visible &&
           std::ranges::any_of(*visible, [&](const ILobby::Tribe& tribe)
               { return tribe->tribeId == tribeId && (tribe->status == "starting" || tribe->status == "online"); });
}

// The list of tribes is asked for again and again while it is open.
static engine::Routine UntilOnline(int tribeId, engine::Ref<engine::Component> card)
{
    // Looks twice a second. It also ends when the card is gone or inactive, so an end without an
    // error does not mean that the tribe is online.
    while (card && card->activeAndEnabled() && !FindOnline(tribeId))
        co_await engine::Seconds(0.5);
}

static engine::Routine WakeAndPlay(
    ILobby* lobby, ILobby::Tribe tribe, std::string guestCode, engine::Ref<engine::Component> card)
{
    const int id = tribe->tribeId;
    // A tribe that is already starting needs no request, only the wait.
    if (tribe->status == "offline")
    {
        auto tribes = co_await lobby->Wait(HeadService::WakeupTribe(id), 10);
        // Must come before IsAwake, which reads the shared list and not this answer.
        lobby->OnRecvTribesData(tribes);
        if (!tribes || !IsAwake(id))
            co_return;
    }
    if (auto waited = co_await lobby->Wait(UntilOnline(id, card), 20); !waited)
        co_return lobby->Tell(waited.reason());
    // Taken anew from the list, because the tribe passed in still has its old status. The card is
    // checked again so that a player who has left it is not pulled into the game.
    if (tribe = FindOnline(id); tribe && card && card->activeAndEnabled())
        lobby->Play(tribe, guestCode, RoleIn(*tribe));
}

void EnterTribe(
    ILobby& lobby, const ILobby::Tribe& tribe, const std::string& guestCode, const engine::Ref<engine::Component>& card)
{
    if (tribe->status == "offline" || tribe->status == "starting")
        lobby.Start(WakeAndPlay(&lobby, tribe, guestCode, card));
    else
        lobby.Play(tribe, guestCode, RoleIn(*tribe));
}

// --- Clans that anybody can join

using ClanError = RandomClanResultDTO::Error;

static engine::Routine FindAndPlay(ILobby* lobby, Asking<RandomClanResultDTO> find, std::string joinToken)
{
    // The result is played only with both no error and a tribe. The joinToken then stands where
    // EnterTribe passes the role. A missing tribe without an error is reported as a network error.
    auto found = co_await lobby->Wait(std::move(find), 20);
    if (!found)
        lobby->Tell(found.reason());
    else if (found->error == ClanError::none && found->tribe)
        lobby->Play(found->tribe, "", joinToken);
    else if (found->error == ClanError::no_matching)
        lobby->Tell("There is no clan matching your request currently. You can try the same option later or choose a "
                    "different option now.");
    else
        lobby->Tell(ReasonOf(found->error == ClanError::timeout ? EHeadError::too_late : EHeadError::network_error));
}

void PlayFoundClan(ILobby& lobby, Asking<RandomClanResultDTO> find, const std::string& joinToken)
{
    lobby.Start(FindAndPlay(&lobby, std::move(find), joinToken));
}

// The name of the part travels as the join token; the search itself is not given it.
void PlayBeginnerPart(ILobby& lobby, const std::string& part)
{
    PlayFoundClan(lobby, HeadService::GetBeginnerRandomClanToPlay(), part);
}

// Each path calls answer exactly once, with nothing if the search failed or brought no tribe. The
// part is taken by value, as the routine can outlast the caller's string.
static engine::Routine FindBeginner(std::string part, GameController::Answer answer)
{
    auto found = co_await HeadService::GetBeginnerRandomClanToPlay();
    if (!found || !found->tribe || found->error != ClanError::none)
        co_return answer(std::nullopt);
    answer(GameServerInfo{.uidToken = HeadService::token(),
        .addr = found->tribe->endpoint,
        .joinToken = part,
        .name = found->tribe->localizedName.text(),
        .gameMode = found->tribe->gameMode});
}

// Runs on the HeadService, as there is no lobby here to start the routine or to show an error.
void FindBeginnerServer(const std::string& part, GameController::Answer answer)
{
    HeadService::Current().Start(FindBeginner(part, std::move(answer)));
}
