#pragma once

#include "client/head/HeadService.h"
#include "client/lobby/ILobby.h"
#include "client/lobby/rewards/RewardedSigninEventBrowserController.h"
#include "client/lobby/rewards/WatchAdToGetSoulPointsPopupController.h"

// The small rewards that an account gets again and again, all in spirit fragments: for coming each day, with a
// subscription, as a thank-you, and for waiting. It also shows how many of them the account has.
class LobbyRewards : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;
    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;

    void GetRewardedSigninEventProgress(bool forceShowUI); // opens the calendar, unforced only to claim something
    void OnGetMoreSoulPoints();

private:
    void ShowSoulPoints(int soulPoints);
    void OnSigninClicked() { GetRewardedSigninEventProgress(true); }
    void OnRecvRewardedSigninEvent(bool forceShowUI, const RewardedSigninEvent& signin);
    engine::Routine FetchSigninEvent(bool forceShowUI);

    void ShowClaimSubscriptionDailyRewardPopup(int spRewards);
    void OnStatistics(const Statistics& statistics);
    engine::Routine OfferGift(std::string text, EAcquireSPSource source);
    engine::Routine AcquireSoulPoints(EAcquireSPSource source);

    void GetCurrentAdAllowance();
    engine::Routine FetchAllowance();
    void TakeAllowance(const AdAllowance& received);
    Asking<> WatchOrWait();
    engine::Routine StartWatchingAd();

    bool Take(const HeadAnswer<SoulPointsAcquiredDTO>& answer);

    engine::Ref<ILobby> lobby;
    engine::Ref<engine::Text> amountText;
    engine::Ref<engine::SceneObject> signinButton;
    engine::Ref<RewardedSigninEventBrowserController> calendar;
    engine::Ref<WatchAdToGetSoulPointsPopupController> patience;

    engine::RoutineHandle signinFetch, allowanceFetch, subscriptionGift;
    bool thanked = false; // once in each lobby
    std::optional<AdAllowance> allowance;
    std::chrono::system_clock::time_point allowanceTime; // when it was received
    double allowanceAsked = 0;
};
