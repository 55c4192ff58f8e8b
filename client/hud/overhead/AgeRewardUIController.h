#pragma once

#include "client/contracts/GameSession.h"
#include "client/contracts/IPlayerService.h"
#include "client/contracts/ServiceLocator.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

// Offers the own character a reward for having lived this long, until the server says that it is claimed.
class AgeRewardUIController : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override { fields("claimButton", claimButton)("amountText", amountText); }
    void OnCreate() override
    {
        claimButton->object().active(false);
        Listen(claimButton->clicked, &AgeRewardUIController::OnClaimClicked);
        if (auto* player = Game::ServiceLocator::Get<Game::Services::IPlayerService>())
        {
            Listen(player->onAgeRewardClaimable, &AgeRewardUIController::OnAgeRewardClaimable);
            Listen(player->onAgeRewardClaimed, &AgeRewardUIController::OnAgeRewardClaimed);
        }
    }

private:
    void OnAgeRewardClaimable(int, int baseSpReward, int)
    {
        amountText->text(fmt::format("+{}", baseSpReward));
        claimButton->object().active(true);
    }
    void OnAgeRewardClaimed(int) { claimButton->object().active(false); }
    void OnClaimClicked() { GameSession::Current().commands->ClaimNextReward(false, ERequestCostType::SoulPoint); }

    engine::Ref<engine::Button> claimButton;
    engine::Ref<engine::Text> amountText;
};
