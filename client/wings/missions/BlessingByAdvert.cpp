/*
 * Turns a click into a request for a blessing, either after a watched video or after a countdown.
 * The player is suspended meanwhile. A video that is broken off lifts the suspension and requests
 * nothing.
 */
#include "client/wings/missions/BlessingByAdvert.h"

#include "client/core/text/CultureManager.h"
#include "client/kit/ads/AdManager.h"

void BlessingByAdvert::Describe(engine::Fields& fields)
{
    fields("countdown", countdown)("waitingSeconds", waitingSeconds);
    fields.Operation("OnWatchAdClicked", &BlessingByAdvert::OnWatchAdClicked);
}

void BlessingByAdvert::OnWatchAdClicked()
{
    // A second countdown would bring a second request, so clicks during one are ignored.
    if (waiting.running())
        return;
    IAdManager& ads = AdUtils::GetManager();
    if (!ads.isInitializationComplete() || !ads.isVideoAdAllowed() || !ads.isVideoAdAvailable())
    {
        commands->PlayerSuspend(true);
        waiting = Start(Wait());
        return;
    }
    bool started = ads.playVideoAd(
        [self = engine::Ref<BlessingByAdvert>(this)](bool watched)
        {
            // The video may outlast this component, so the Ref is tested before use.
            if (!self)
                return;
            if (watched)
                self->commands->RequestBlessing(self->blessingId, ERequestCostType::AdWatched);
            else
                self->commands->PlayerSuspend(false);
        });
    // A video that didn't start must not leave the player suspended.
    if (started)
        commands->PlayerSuspend(true);
}

engine::Routine BlessingByAdvert::Wait()
{
    const std::string text = CultureManager::Tr::ui(
        "No video is available. Please wait for {0} seconds to get your reward.");
    // With waitingSeconds at 3 it shows 3, 2 and 1 for a second each, then requests. Zero or less
    // requests at once.
    for (int left = waitingSeconds; left > 0; left--)
    {
        countdown->text(CultureManager::Format(text, left));
        co_await engine::Seconds(1);
    }
    countdown->text("");
    commands->RequestBlessing(blessingId, ERequestCostType::TimeWaited); // the server ends the pause
}
