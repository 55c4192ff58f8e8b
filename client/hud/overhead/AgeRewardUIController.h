#pragma once

#include "client/kit/ads/WatchAdToDoubleSoulPointsPopupController.h"

// Offers the own character a reward for having lived this long, until the server says that it is claimed. Where there
// are films to watch it can be more.
class AgeRewardUIController : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;
    void OnCreate() override;

private:
    void OnAgeRewardClaimable(int age, int baseSpReward, int boostedSpReward);
    void OnAgeRewardClaimed(int) { claimButton->object().active(false); }
    void OnClaimClicked();
    void ClaimOnlyBaseAmount();
    void WatchAdAndClaimBoostedAmount();

    engine::Ref<engine::Button> claimButton;
    engine::Ref<engine::Text> amountText;
    engine::Ref<WatchAdToDoubleSoulPointsPopupController> adPopupTemplate, adPopup; // the second once needed
    int rewardAge = -1, base = 0, boosted = 0;                                      // what can be claimed
};
