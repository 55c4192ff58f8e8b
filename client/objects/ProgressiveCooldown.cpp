#include "client/objects/ProgressiveCooldown.h"

void ProgressiveCooldown::Init(std::vector<Seconds> progression)
{
    _progression = std::move(progression);
    _resourceUsage.clear();
}

void ProgressiveCooldown::Reset() { Init({}); }

void ProgressiveCooldown::ResourceUsedAt(Time time)
{
    _resourceUsage.push_back(time);
    PurgeExpiredUsages();
}

void ProgressiveCooldown::Times(std::vector<Time> times)
{
    _resourceUsage = std::move(times);
    PurgeExpiredUsages();
}

void ProgressiveCooldown::PurgeExpiredUsages()
{
    if (_progression.empty())
        return;
    std::vector<Time> kept = _resourceUsage;
    std::erase_if(kept, [&](Time use) { return _clock.Now() - use >= _progression.back(); });
    if (kept.size() > _progression.size())
        kept.erase(kept.begin(), kept.end() - ptrdiff_t(_progression.size()));
    if (kept == _resourceUsage)
        return;
    _resourceUsage = std::move(kept);
    onUsageTimesChanged();
}

// Of the wait that goes with so many recent uses, counted from the first of them.
double ProgressiveCooldown::SecondsLeft() const
{
    if (_progression.empty() || _resourceUsage.empty())
        return 0;
    auto left = _progression[_resourceUsage.size() - 1] - (_clock.Now() - _resourceUsage.front());
    return std::chrono::duration<double>(left).count();
}

bool ProgressiveCooldown::IsAvailable()
{
    PurgeExpiredUsages();
    if (_resourceUsage.empty())
        return true;
    return _resourceUsage.size() < _progression.size() && SecondsLeft() <= 0;
}

int ProgressiveCooldown::WaitTime()
{
    PurgeExpiredUsages();
    return std::max(0, int(std::nearbyint(SecondsLeft())));
}
