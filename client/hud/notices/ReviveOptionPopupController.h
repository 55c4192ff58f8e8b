#pragma once

#include "client/kit/widgets/ButtonWithSoulPointCost.h"

// Asks a dying player whether to live on, for spirit fragments or for watching a film. Who doesn't answer in time dies.
class ReviveOptionPopupController : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;
    void OnCreate() override;

    void TriggerReviveOption(int soulPointCost);
    void Close();

private:
    void Show(int cost, bool canPay, bool canWatch);
    void RefreshContents(bool free, int secondsLeft);
    void PayWithSoulPoints();
    void PayWithWatchingAd();

    engine::Ref<engine::SceneObject> window;
    engine::Ref<engine::Text> title, content;
    engine::Ref<ButtonWithSoulPointCost> payWithSp;
    engine::Ref<engine::Button> payWithWatchingAd;
    engine::Tweens::Id countdown = 0;
};
