/*
 * Starts films and keeps track of how they end. VideoAd::Play() asks the current manager and
 * returns a film whose shared state the manager's callback changes later.
 */
#include "client/kit/ads/AdManager.h"

#include "client/core/tools/Utilities.h"

bool TestAdManager::playVideoAd(std::function<void(bool watched)> finished)
{
    constexpr double length = 42; // seconds
    if (std::exchange(isPlaying, true))
        return false;
    Utilities::Timer::In(length,
        [this, finished = std::move(finished)]
        {
            finished(true);
            isPlaying = false;
        });
    return true;
}

VideoAd VideoAd::Play()
{
    VideoAd film;
    IAdManager& ads = AdUtils::GetManager();
    if (!ads.isInitializationComplete() || !ads.isVideoAdAllowed() || !ads.isVideoAdAvailable())
        return film;
    *film.current = State::Playing;
    // Holds the state rather than the film, so it can still be called when each VideoAd is gone.
    auto finish = [state = film.current](bool watched) { *state = watched ? State::Watched : State::BrokenOff; };
    if (!ads.playVideoAd(finish))
        *film.current = State::Refused;
    return film;
}
