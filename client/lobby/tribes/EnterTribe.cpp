#include "client/lobby/tribes/EnterTribe.h"

#include "client/head/HeadService.h"
#include "engine/scene/EnumNames.h"

std::string DateText(const engine::DateTime& time)
{
    auto date = time.date();
    return fmt::format("{:04}-{:02}-{:02}", int(date.year()), unsigned(date.month()), unsigned(date.day()));
}

std::string RoleIn(const TribeInfo& tribe)
{
    const auto& own = tribe.ownMembership;
    bool accepted = own && own->state == EMembershipState::accepted;
    return std::string(engine::EnumNames<EPlayerRole>::Of(accepted ? own->role : EPlayerRole::guest));
}

static ILobby::Tribe FindOnline(int tribeId)
{
    if (const auto& visible = TribeSlotManager::Current().allVisibleTribes)
        for (const auto& tribe : *visible)
            if (tribe->tribeId == tribeId && tribe->status == "online")
                return tribe;
    return nullptr;
}

// The list of tribes is asked for again and again while it is open.
static engine::Routine WaitAndPlay(
    ILobby* lobby, int tribeId, std::string guestCode, engine::Ref<engine::Component> card)
{
    while (card && card->activeAndEnabled())
    {
        if (auto tribe = FindOnline(tribeId))
        {
            lobby->Play(tribe, guestCode, RoleIn(*tribe));
            co_return;
        }
        co_await engine::Seconds(0.5);
    }
}

void EnterTribe(
    ILobby& lobby, const ILobby::Tribe& tribe, const std::string& guestCode, const engine::Ref<engine::Component>& card)
{
    auto wait = [&lobby, guestCode, card, id = tribe->tribeId]
    { lobby.TryStartBlockingAction(WaitAndPlay(&lobby, id, guestCode, card), 20, {}, lobby.TimeoutPopup()); };

    if (tribe->status == "offline")
        lobby.WakeupTribe(tribe->tribeId, 10,
            [wait](int, bool ok)
            {
                if (ok)
                    wait();
            });
    else if (tribe->status == "starting")
        wait();
    else
        lobby.Play(tribe, guestCode, RoleIn(*tribe));
}

void PlayFoundClan(ILobby& lobby, const RandomClanResultDTO& result, const std::string& joinToken)
{
    using Error = RandomClanResultDTO::Error;
    if (result.error == Error::none && result.tribe)
        lobby.Play(result.tribe, "", joinToken);
    else if (result.error == Error::timeout)
        lobby.ShowTimeoutPopup();
    else if (result.error == Error::no_matching)
        lobby.Tell("There is no clan matching your request currently. You can try the same option later or choose a "
                   "different option now.");
    else
        lobby.Tell("Something went wrong. Please try again.");
}

void PlayBeginnerPart(ILobby& lobby, const std::string& part)
{
    auto answered = [&lobby, part](const RandomClanResultDTO& result) { PlayFoundClan(lobby, result, part); };
    lobby.TryStartBlockingAction(HeadService::GetBeginnerRandomClanToPlay(answered), 20, {}, lobby.TimeoutPopup());
}

void FindBeginnerServer(const std::string& part, GameController::Answer answer)
{
    auto found = [part, answer](const RandomClanResultDTO& result)
    {
        if (!result.tribe || result.error != RandomClanResultDTO::Error::none)
            return answer(std::nullopt);
        answer(GameServerInfo{.uidToken = HeadService::token(),
            .addr = result.tribe->endpoint,
            .joinToken = part,
            .name = result.tribe->localizedName.text(),
            .gameMode = result.tribe->gameMode});
    };
    HeadService::Current().Start(HeadService::GetBeginnerRandomClanToPlay(found));
}
