/*
 * Runs the lobby's small rewards from the offer to the claim. Each source ends in a request to the
 * head server, and Take puts the balance from the answer into the account, whose change event
 * writes the amount on the screen. Claims are started on the lobby, while the fetches run on this
 * component and are kept in handles, so that a second one doesn't run beside the first. The
 * calendar and the patience window hand their clicks back as callbacks.
 */
#include "client/lobby/rewards/LobbyRewards.h"

#include "client/core/text/CultureManager.h"
#include "client/head/UserAccountManager.h"
#include "client/kit/ads/AdManager.h"
#include "client/kit/dialogs/PopUpController.h"
#include "client/lobby/AskPlayer.h"

using Tr = CultureManager::Tr;

void LobbyRewards::Describe(engine::Fields& fields)
{
    fields(NAMED(amountText, signinButton, calendar, patience));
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
    // One fetch at a time: a call while it runs is dropped, and its forceShowUI with it.
    if (!signinFetch.running())
        signinFetch = Start(FetchSigninEvent(forceShowUI));
}

engine::Routine LobbyRewards::FetchSigninEvent(bool forceShowUI)
{
    const auto signin = co_await HeadService::GetSigninEventProgress();
    // No value and no error means that there is no event, and then the button is hidden.
    signinButton->active(signin || signin.error() != EHeadError::none); // after a failure it is worth another try
    if (signin)
        OnRecvRewardedSigninEvent(forceShowUI, *signin);
}

void LobbyRewards::OnRecvRewardedSigninEvent(bool forceShowUI, const RewardedSigninEvent& signin)
{
    // daysSigned is also the index of the next reward: of 7 rewards none is left at 7, while at 6
    // the last can still be claimed unless today is signed.
    const bool nothingToClaim = signin.signedToday || signin.daysSigned >= int(signin.rewards.size());
    if (calendar->isShowing() || (nothingToClaim && !forceShowUI))
        return;
    calendar->Show(signin, [this] { lobby->Start(AcquireSoulPoints(EAcquireSPSource::SigninReward)); });
}

// --- Gifts that are offered as soon as nothing else is asked

void LobbyRewards::ShowClaimSubscriptionDailyRewardPopup(int spRewards)
{
    // A new amount replaces an offer that still waits for its turn, and 0 withdraws it.
    subscriptionGift.Stop();
    if (spRewards > 0)
        subscriptionGift =
            Start(OfferGift("A new reward is ready for you!", EAcquireSPSource::SubscriptionDailyReward));
}

void LobbyRewards::OnStatistics(const Statistics& statistics)
{
    // The flag is set only when there is a gift, so statistics without one don't use up the single
    // offer.
    if (statistics.earlyBuyerGiftClaimable && !std::exchange(thanked, true))
        Start(OfferGift("You purchased our game during the Early Access, and we are grateful. Please take this "
                        "gift as a thank you.",
            EAcquireSPSource::EarlyBuyerGift));
}

// The text is taken by value because the routine reads it after the wait, when the caller's string
// may be gone.
engine::Routine LobbyRewards::OfferGift(std::string text, EAcquireSPSource source)
{
    PopUpController& popUp = lobby->popUpController();
    co_await engine::Until(
        [&] {
            return !popUp.isShowing() && !lobby->hasBlockingAction() && !calendar->isShowing() &&
                   !patience->isShowing();
        });
    popUp.Show(Tr::ui(text), Tr::ui("Claim"), "",
        [this, source](PopUpController::Result result, auto&)
        {
            if (result == PopUpController::Accepted)
                lobby->Start(AcquireSoulPoints(source));
        });
}

engine::Routine LobbyRewards::AcquireSoulPoints(EAcquireSPSource source)
{
    const auto acquired = co_await lobby->Wait(HeadService::AcquireSoulPoints(source), 15);
    if (!Take(acquired))
        co_return;
    // Take has already stored the balance here. A sign-in that brought nothing is told as a
    // failure, whereas the other gifts go on to TellSoulPointsAcquired even with a delta of 0.
    if (acquired->delta <= 0 && source == EAcquireSPSource::SigninReward)
        co_return lobby->Tell("Something went wrong. Please try again.");
    if (acquired->delta > 0 && source == EAcquireSPSource::SubscriptionDailyReward)
        UserAccountManager::Current().claimableSubscriptionSpReward(0);
    TellSoulPointsAcquired(*lobby, acquired->delta);
}

// --- For waiting, a few times an hour

static auto HourOf(std::chrono::system_clock::time_point time) { return std::chrono::floor<std::chrono::hours>(time); }

void LobbyRewards::OnFrame()
{
    constexpr double pause = 60;
    // The allowance counts by hours of the clock: one received at 10:59 is out of date at 11:00,
    // one from 10:01 still holds at 10:59. Before the first one allowanceTime is the epoch, so the
    // hours differ then too. The pause keeps a request that fails from being repeated in each
    // frame.
    if (!allowanceFetch.running() && clock().realTime() - allowanceAsked > pause &&
        HourOf(clock().utc()) != HourOf(allowanceTime))
        GetCurrentAdAllowance();
}

void LobbyRewards::GetCurrentAdAllowance()
{
    if (allowanceFetch.running())
        return;
    // Noted when asking and not when answered, so that the pause also follows a failure.
    allowanceAsked = clock().realTime();
    allowanceFetch = Start(FetchAllowance());
}

engine::Routine LobbyRewards::FetchAllowance()
{
    if (const auto received = co_await HeadService::GetCurrentAdAllowance())
        TakeAllowance(*received);
}

void LobbyRewards::TakeAllowance(const AdAllowance& received)
{
    allowance = received;
    allowanceTime = clock().utc();
}

void LobbyRewards::OnGetMoreSoulPoints()
{
    // Without an allowance there is nothing to show yet: this click asks for it, and a later one
    // opens the window.
    if (!allowance)
        return GetCurrentAdAllowance();
    if (allowance->currCount >= allowance->maxCount)
        return patience->ShowUsedUp(*allowance);
    patience->ShowOption(*allowance, [this] { lobby->Start(StartWatchingAd()); });
}

// Where there are no films one waits as long.
Asking<> LobbyRewards::WatchOrWait()
{
    const VideoAd film = VideoAd::Play();
    // The countdown redraws the window once a second and shows 1 last; with a film the loop is
    // skipped.
    if (film.state() == VideoAd::State::None)
        for (int seconds = VideoAd::secondsToWait; seconds > 0; seconds--)
        {
            patience->ShowWaiting(seconds);
            co_await engine::Seconds(1);
        }
    co_await film;
    // None gets here after the full countdown, so it earns the claim just as a film watched to its
    // end does.
    if (film.state() == VideoAd::State::None || film.state() == VideoAd::State::Watched)
        co_return Success();
    engine::Log::Warning("The film wasn't watched to its end. There is no reward.");
    co_return EHeadError::busy;
}

// Nothing in the window leads out of it while one waits: each end of the claim closes it or shows the result in it.
engine::Routine LobbyRewards::StartWatchingAd()
{
    const auto waited = co_await lobby->Wait(WatchOrWait(), 300);
    if (!waited)
        co_return patience->Close();
    allowanceFetch.Stop(); // its answer would be older
    const auto acquired = co_await lobby->Wait(HeadService::AcquireSoulPoints(EAcquireSPSource::WatchAd), 60);
    patience->Close();
    // After a failure it isn't known whether this one was counted, so the allowance is asked for
    // again.
    if (!Take(acquired))
        co_return GetCurrentAdAllowance();
    if (acquired->delta > 0)
        patience->ShowResult(acquired->delta);
    else
        lobby->Tell("Something went wrong. Please try again.");
}

// --- Claims

// False, and the player is told so, when it isn't known that the account has got anything.
bool LobbyRewards::Take(const HeadAnswer<SoulPointsAcquiredDTO>& answer)
{
    constexpr const char *failed = "Something went wrong. Please try again.",
                         *offline = "Network problem. Please try again later.";
    // A negative balance counts as a failure even when the request itself succeeded.
    if (!answer || answer->soulPoints < 0)
    {
        lobby->FetchLiteUserStats(); // only the answer may be lost
        // A status shows that the server did answer, so the general failure is handed to reason as
        // its text; without a status it is the network message.
        if (answer.error() == EHeadError::too_late)
            lobby->Tell(offline);
        else
            lobby->Tell(answer ? failed : answer.reason(answer.status() ? failed : offline));
        return false;
    }
    if (answer->adAllowance)
        TakeAllowance(*answer->adAllowance);
    // The server's balance replaces the old one instead of delta being added, so the next answer
    // also makes up for one that was lost.
    UserAccountManager::Current().soulPoints(answer->soulPoints);
    return true;
}
