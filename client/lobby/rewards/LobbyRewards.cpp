#include "client/lobby/rewards/LobbyRewards.h"

#include "client/core/text/CultureManager.h"
#include "client/head/HeadRequests.h"
#include "client/head/UserAccountManager.h"
#include "client/kit/dialogs/PopUpController.h"
#include "client/lobby/AskPlayer.h"

using Tr = CultureManager::Tr;

void LobbyRewards::Describe(engine::Fields& fields)
{
    fields("amountText", amountText);
    fields("signinButton", signinButton);
    fields("calendar", calendar);
    fields("patience", patience);
    fields.Operation("OnSigninClicked", &LobbyRewards::OnSigninClicked);
    fields.Operation("OnGetMoreSoulPoints", &LobbyRewards::OnGetMoreSoulPoints);
}

void LobbyRewards::OnCreate()
{
    lobby = object().GetInParents<ILobby>();
    signinButton->active(false);
    auto& account = UserAccountManager::Current();
    ShowSoulPoints(account.soulPoints());
    Listen(account.onSoulPointsChanged, &LobbyRewards::ShowSoulPoints);
    Listen(account.onClaimableSubscriptionSpRewardChanged, &LobbyRewards::ShowClaimSubscriptionDailyRewardPopup);
    Listen(account.onStatisticsTaken, &LobbyRewards::OnStatistics);
}

void LobbyRewards::OnStart()
{
    GetRewardedSigninEventProgress(false);
    GetCurrentAdAllowance();
    ShowClaimSubscriptionDailyRewardPopup(UserAccountManager::Current().claimableSubscriptionSpReward());
}

void LobbyRewards::ShowSoulPoints(int soulPoints)
{
    amountText->text(soulPoints < 0 ? "" : std::to_string(soulPoints)); // not known yet
}

// --- For coming each day

void LobbyRewards::GetRewardedSigninEventProgress(bool forceShowUI)
{
    if (signinFetch.running())
        return;
    signinFetch = Start(HeadService::GetSigninEventProgress(
        [this, forceShowUI](EHeadError error, const std::optional<RewardedSigninEvent>& signin)
        {
            signinButton->active(error != EHeadError::none || signin); // after a failure it is worth another try
            if (signin)
                OnRecvRewardedSigninEvent(forceShowUI, *signin);
        }));
}

void LobbyRewards::OnRecvRewardedSigninEvent(bool forceShowUI, const RewardedSigninEvent& signin)
{
    const bool nothingToClaim = signin.signedToday || signin.daysSigned >= int(signin.rewards.size());
    if (calendar->isShowing() || (nothingToClaim && !forceShowUI))
        return;
    calendar->Show(signin, [this] { OnClaimTodaysSigninEventReward(); });
}

void LobbyRewards::OnClaimTodaysSigninEventReward()
{
    DoAcquireSoulPoints(EAcquireSPSource::SigninReward,
        [this](const auto& acquired)
        {
            if (acquired.delta > 0)
                TellSoulPointsAcquired(*lobby, acquired.delta);
            else
                lobby->Tell("Something went wrong. Please try again.");
        });
}

// --- Gifts that are offered as soon as nothing else is asked

void LobbyRewards::ShowClaimSubscriptionDailyRewardPopup(int spRewards)
{
    subscriptionGift.Stop();
    if (spRewards > 0)
        subscriptionGift =
            Start(OfferGift("A new reward is ready for you!", [this] { OnClaimSubscriptionDailyReward(); }));
}

void LobbyRewards::OnStatistics(const Statistics& statistics)
{
    if (statistics.steamPaidUserPrivilegeClaimable && !std::exchange(thanked, true))
        Start(OfferGift("You purchased our game during the Early Access, and we are grateful. Please take this "
                        "gift as a thank you.",
            [this] { OnClaimSteamPaidUserPrivileges(); }));
}

engine::Routine LobbyRewards::OfferGift(std::string text, std::function<void()> claim)
{
    PopUpController& popUp = lobby->popUpController();
    co_await engine::Until(
        [&] {
            return !popUp.isShowing() && !lobby->hasBlockingAction() && !calendar->isShowing() &&
                   !patience->isShowing();
        });
    popUp.Show(Tr::ui(text), Tr::ui("Claim"), "",
        [claim](PopUpController::Result result, auto&)
        {
            if (result == PopUpController::Accepted)
                claim();
        });
}

void LobbyRewards::OnClaimSubscriptionDailyReward()
{
    DoAcquireSoulPoints(EAcquireSPSource::SubscriptionDailyReward,
        [this](const auto& acquired)
        {
            if (acquired.delta <= 0)
                return;
            UserAccountManager::Current().claimableSubscriptionSpReward(0);
            TellSoulPointsAcquired(*lobby, acquired.delta);
        });
}

void LobbyRewards::OnClaimSteamPaidUserPrivileges()
{
    DoAcquireSoulPoints(EAcquireSPSource::SteamPaidUserPrivilege,
        [this](const auto& acquired)
        {
            if (acquired.delta > 0)
                TellSoulPointsAcquired(*lobby, acquired.delta);
        });
}

// --- For waiting, a few times an hour

static auto HourOf(std::chrono::system_clock::time_point time) { return std::chrono::floor<std::chrono::hours>(time); }

void LobbyRewards::OnFrame()
{
    constexpr double pause = 60;
    if (!allowanceFetch.running() && clock().realTime() - allowanceAsked > pause &&
        HourOf(clock().utc()) != HourOf(allowanceTime))
        GetCurrentAdAllowance();
}

void LobbyRewards::GetCurrentAdAllowance()
{
    if (allowanceFetch.running())
        return;
    allowanceAsked = clock().realTime();
    allowanceFetch = Start(HeadService::GetCurrentAdAllowance(
        [this](EHeadError, const std::optional<AdAllowance>& received)
        {
            if (received)
                TakeAllowance(*received);
        }));
}

void LobbyRewards::TakeAllowance(const AdAllowance& received)
{
    allowance = received;
    allowanceTime = clock().utc();
}

void LobbyRewards::OnGetMoreSoulPoints()
{
    constexpr double longest = 300;
    if (!allowance)
        return GetCurrentAdAllowance();
    if (allowance->currCount >= allowance->maxCount)
        return patience->ShowUsedUp(*allowance);
    patience->ShowOption(*allowance, [this]
        { lobby->TryStartBlockingAction(WaitForReward(), longest, [this] { AcquireSoulPointsAfterWaiting(); }); });
}

engine::Routine LobbyRewards::WaitForReward()
{
    for (int seconds = 45; seconds > 0; seconds--)
    {
        patience->ShowWaiting(seconds);
        co_await engine::Seconds(1);
    }
}

// Nothing in the window leads out of it while one waits: each end of the claim closes it or shows the result in it.
void LobbyRewards::AcquireSoulPointsAfterWaiting()
{
    constexpr double longest = 60;
    auto answered = [this](bool ok, const engine::HttpAnswer* exchange)
    {
        patience->Close();
        OnAnswer(ok, exchange,
            [this](const auto& acquired)
            {
                if (acquired.delta > 0)
                    patience->ShowResult(acquired.delta);
                else
                    lobby->Tell("Something went wrong. Please try again.");
            });
    };
    const bool started =
        lobby->TryStartBlockingAction(HeadService::AcquireSoulPoints(EAcquireSPSource::WatchAd, answered), longest, {},
            [this] { patience->Close(), lobby->ShowTimeoutPopup(); });
    if (!started)
        patience->Close();
}

// --- Claims

void LobbyRewards::DoAcquireSoulPoints(EAcquireSPSource source, Acquired acquired)
{
    constexpr double longest = 15;
    lobby->TryStartBlockingAction(HeadService::AcquireSoulPoints(source,
                                      [this, acquired = std::move(acquired)](bool ok,
                                          const engine::HttpAnswer* exchange) { OnAnswer(ok, exchange, acquired); }),
        longest, {}, [this] { lobby->Tell("Network problem. Please try again later."); });
}

void LobbyRewards::OnAnswer(bool ok, const engine::HttpAnswer* exchange, const Acquired& acquired)
{
    auto answer = ok ? HeadRequests::Read<SoulPointsAcquiredDTO>(*exchange) : std::nullopt;
    if (!answer || answer->soulPoints < 0)
    {
        const bool answered = exchange && exchange->status != 0;
        return lobby->Tell(
            answered ? "Something went wrong. Please try again." : "Network problem. Please try again later.");
    }
    if (answer->adAllowance)
        TakeAllowance(*answer->adAllowance);
    UserAccountManager::Current().soulPoints(answer->soulPoints);
    acquired(*answer);
}
