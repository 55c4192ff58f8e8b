/*
 * Opens a window with a ten-second countdown when the session offers a revival, and sends the
 * player's answer as a PlayerRevive command. TriggerReviveOption works out which ways of paying
 * are open, Show fills the window, and RefreshContents calls itself once a second until the time
 * is up. Either answer, like the end of the countdown, goes through Close, which also stops the
 * pending step.
 */
#include "client/hud/notices/ReviveOptionPopupController.h"

#include "client/core/text/CultureManager.h"
#include "client/hud/covers/BlockScreen.h"
#include "client/interaction/GameUi.h"
#include "client/kit/ads/AdManager.h"
#include "client/services/GameSession.h"
#include "client/services/IPlayerService.h"
#include "client/services/ServiceLocator.h"

using Tr = CultureManager::Tr;

static IClientCmdHandler& Commands() { return *GameSession::Current().commands; }

void ReviveOptionPopupController::Describe(engine::Fields& fields)
{
    fields(NAMED(window, title, content, payWithSp, payWithWatchingAd));
}

void ReviveOptionPopupController::OnCreate()
{
    Listen(GameSession::Current().reviveOffered, &ReviveOptionPopupController::TriggerReviveOption);
    Listen(payWithSp->onClick(), &ReviveOptionPopupController::PayWithSoulPoints);
    Listen(payWithWatchingAd->clicked, &ReviveOptionPopupController::PayWithWatchingAd);
}

void ReviveOptionPopupController::TriggerReviveOption(int soulPointCost)
{
    auto* player = Game::ServiceLocator::Get<Game::Services::IPlayerService>();
    // A free revival needs no player service; without that service a paid one can't be chosen.
    bool canPay = soulPointCost <= 0 || (player && player->soulPoints() >= soulPointCost);
    GameUi<BlockScreen>()->ShowNetworkDisconnected(false); // there is something more urgent
    // A film is offered only in place of a price, so not when reviving is free.
    Show(soulPointCost, canPay, soulPointCost > 0 && AdUtils::showAdOption());
}

void ReviveOptionPopupController::Show(int cost, bool canPay, bool canWatch)
{
    constexpr int secondsToDecide = 10;
    // An offer that comes while the window is open is ignored, and the running countdown goes on
    // unchanged.
    if (window->active())
        return;
    bool free = cost <= 0;
    window->active(true);
    title->text(Tr::ui("You are dying"));
    payWithSp->showCost(!free);
    payWithSp->price().value(cost);
    payWithSp->interactable(canPay);
    payWithSp->buttonText().text(free ? Tr::ui("Revive (free)") : Tr::ui("Revive:"));
    payWithWatchingAd->object().active(canWatch);
    RefreshContents(free, secondsToDecide);
}

void ReviveOptionPopupController::RefreshContents(bool free, int secondsLeft)
{
    std::string why = free ? Tr::ui("Since this is the first day you play the game, you are allowed to revive your "
                                    "character and keep playing, if you wish?")
                           : Tr::ui("Since you have played the game for less than two weeks, you have the option to "
                                    "revive your character and keep playing, if you wish?");
    content->text(why + "\n" + CultureManager::Format(Tr::ui("{0} seconds to decide..."), secondsLeft));
    if (secondsLeft <= 0)
        return Close();
    // Each step schedules the next with one second less: 10 is shown at once, 0 after ten seconds,
    // and then the window closes. The id is kept for Close.
    countdown = tweens().After(*this, 1, [this, free, secondsLeft] { RefreshContents(free, secondsLeft - 1); });
}

void ReviveOptionPopupController::Close()
{
    // Without this, an answer given at 7 would leave the old chain running; it would count on in
    // the window of a following offer and close that one too early.
    tweens().Cancel(std::exchange(countdown, 0));
    window->active(false);
}

// --- The answers

void ReviveOptionPopupController::PayWithSoulPoints()
{
    Commands().PlayerRevive(ERequestCostType::SoulPoint);
    Close();
}

void ReviveOptionPopupController::PayWithWatchingAd()
{
    // Closing first stops the countdown, so it can't run out during the film. The command is sent
    // from the callback, with the kind of cost that EarnByVideo passes to it.
    Close();
    GameUi<BlockScreen>()->EarnByVideo("No video is available. Please wait for {0} seconds to revive.",
        [](ERequestCostType cost) { Commands().PlayerRevive(cost); });
}
