/*
 * Shows a claim button once the player service reports a reward for the character's age, and
 * claims either the base amount or, after a film, the boosted one. OnAgeRewardClaimable stores the
 * amounts that a later click uses. Claiming just sends a command; the button stays until
 * onAgeRewardClaimed arrives.
 */
#include "client/hud/overhead/AgeRewardUIController.h"

#include "client/core/text/CultureManager.h"
#include "client/hud/PCUIController.h"
#include "client/hud/covers/BlockScreen.h"
#include "client/interaction/GameUi.h"
#include "client/kit/ads/AdManager.h"
#include "client/services/GameSession.h"
#include "client/services/IPlayerService.h"
#include "client/services/ServiceLocator.h"

using Tr = CultureManager::Tr;

void AgeRewardUIController::Describe(engine::Fields& fields)
{
    fields(NAMED(claimButton, amountText));
    fields("adPopup", adPopupTemplate);
}

void AgeRewardUIController::OnCreate()
{
    claimButton->object().active(false);
    Listen(claimButton->clicked, &AgeRewardUIController::OnClaimClicked);
    if (auto* player = Game::ServiceLocator::Get<Game::Services::IPlayerService>())
    {
        Listen(player->onAgeRewardClaimable, &AgeRewardUIController::OnAgeRewardClaimable);
        Listen(player->onAgeRewardClaimed, &AgeRewardUIController::OnAgeRewardClaimed);
    }
}

void AgeRewardUIController::OnAgeRewardClaimable(int age, int baseSpReward, int boostedSpReward)
{
    rewardAge = age;
    base = baseSpReward;
    boosted = boostedSpReward;
    amountText->text(fmt::format("+{}", base));
    claimButton->object().active(true);
}

void AgeRewardUIController::OnClaimClicked()
{
    // Where no film can be offered there is nothing to choose, so the click claims the base amount
    // without a popup.
    if (!AdUtils::showAdOption())
        return ClaimOnlyBaseAmount();
    // Copied from the template at the first need and kept for later clicks. It hangs under the
    // main interface object, not under this component.
    if (!adPopup)
        adPopup = &engine::Copy(*adPopupTemplate, &PCUIController::Current().object());
    // The button is still there behind the popup, and a second click mustn't set it up again.
    if (adPopup->isShowing())
        return;
    const char *earned = "Congratutations, you have earned some spirit fragments for surviving this far.",
               *more = "You can also watch a video and get an extra gift of {0} spirit fragments (this amount grows if "
                       "you watch several videos during the same life).";
    adPopup->SetTitle(Tr::ui("Reward for Life Experience"));
    adPopup->SetDescription(CultureManager::Format(Tr::ui(earned), base, rewardAge) + "\n" +
                            CultureManager::Format(Tr::ui(more), boosted - base));
    adPopup->SetCancelText(Tr::ui("Claim"));
    adPopup->SetWatchAdText(Tr::ui("Claim"));
    adPopup->SetCloseButtonVisible(true);
    adPopup->ShowOption(
        base, boosted, [this] { WatchAdAndClaimBoostedAmount(); }, [this] { ClaimOnlyBaseAmount(); });
}

void AgeRewardUIController::ClaimOnlyBaseAmount()
{
    // The false asks for the plain reward; the route through the film sends true.
    GameSession::Current().commands->ClaimNextReward(false, ERequestCostType::SoulPoint);
}

void AgeRewardUIController::WatchAdAndClaimBoostedAmount()
{
    GameUi<BlockScreen>()->EarnByVideo("No video is available. Please wait for {0} seconds to get your reward.",
        [](ERequestCostType source) { GameSession::Current().commands->ClaimNextReward(true, source); });
}
