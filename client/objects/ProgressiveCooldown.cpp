/*
 * Keeps the times of recent uses and derives from them how long the next one has to wait. New
 * times come in through ResourceUsedAt or Times. IsAvailable and WaitTime drop stale uses before
 * they answer, so merely asking can raise onUsageTimesChanged.
 */
#include "client/objects/ProgressiveCooldown.h"

void ProgressiveCooldown::Init(std::vector<Seconds> progression)
{
    ownProgression = std::move(progression);
    resourceUsage.clear();
}

void ProgressiveCooldown::Reset() { Init({}); }

void ProgressiveCooldown::ResourceUsedAt(Time time)
{
    resourceUsage.push_back(time);
    PurgeExpiredUsages();
}

void ProgressiveCooldown::Times(std::vector<Time> times)
{
    resourceUsage = std::move(times);
    PurgeExpiredUsages();
}

void ProgressiveCooldown::PurgeExpiredUsages()
{
    if (ownProgression.empty())
        return;
    std::vector<Time> kept = resourceUsage;
    std::erase_if(kept, [&](Time use) { return ownClock.Now() - use >= ownProgression.back(); });
    // Keeps the last entries, at most as many as there are waits, so that the index in SecondsLeft
    // stays within the progression.
    if (kept.size() > ownProgression.size())
        kept.erase(kept.begin(), kept.end() - ptrdiff_t(ownProgression.size()));
    if (kept == resourceUsage)
        return;
    resourceUsage = std::move(kept);
    onUsageTimesChanged();
}

// Of the wait that goes with so many recent uses, counted from the first of them.
double ProgressiveCooldown::SecondsLeft() const
{
    if (ownProgression.empty() || resourceUsage.empty())
        return 0;
    auto left = ownProgression[resourceUsage.size() - 1] - (ownClock.Now() - resourceUsage.front());
    return std::chrono::duration<double>(left).count();
}

bool ProgressiveCooldown::IsAvailable()
{
    PurgeExpiredUsages();
    if (resourceUsage.empty())
        return true;
    // With waits of 10 and 60 seconds, uses at 0 and 5 fill the progression, so nothing is
    // available until the first use expires at 60.
    return resourceUsage.size() < ownProgression.size() && SecondsLeft() <= 0;
}

int ProgressiveCooldown::WaitTime()
{
    PurgeExpiredUsages();
    return std::max(0, int(std::nearbyint(SecondsLeft())));
}
