#pragma once

#include "client/contracts/IWayBack.h"
#include "client/head/records/AccountRecords.h"
#include "client/lobby/rewards/RewardedSigninEventButtonController.h"

// The sign-in calendar: a reward for each day on which the player comes, of which today's can be claimed.
class RewardedSigninEventBrowserController : public engine::Component, public virtual IWayBack
{
public:
    void Describe(engine::Fields& fields) override;

    void Show(const RewardedSigninEvent& signin, std::function<void()> claimCallback);
    void Close() { object().active(false); }
    bool isShowing() const { return object().active(); }
    bool GoBack() override { return Close(), true; }

private:
    void AddDay(const RewardedSigninEvent& signin, int index);
    void Claim();

    engine::Ref<engine::Text> title;
    engine::Ref<engine::SceneObject> contents;
    engine::Ref<RewardedSigninEventButtonController> buttonTemplate;
    std::function<void()> claimed;
};
