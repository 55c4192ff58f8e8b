#pragma once

#include "engine/event/Event.h"

// What tells the time of day.
struct ITimeProvider
{
    using Time = std::chrono::system_clock::time_point;
    virtual ~ITimeProvider() = default;
    virtual Time Now() const = 0;
};

// Lets something be used again after a wait that grows with each recent use. A use counts as recent for as long as the
// last wait of the progression.
class ProgressiveCooldown
{
public:
    using Time = ITimeProvider::Time;
    using Seconds = std::chrono::seconds;

    explicit ProgressiveCooldown(const ITimeProvider& clock) : ownClock(clock) {}

    engine::Event<> onUsageTimesChanged; // old uses no longer count

    void Init(std::vector<Seconds> progression); // the wait after the first recent use, after the second, ...
    void Reset();
    void ResourceUsedAt(Time time);
    const std::vector<Time>& Times() const { return resourceUsage; }
    void Times(std::vector<Time> times);

    bool IsAvailable();
    int WaitTime(); // in seconds

private:
    void PurgeExpiredUsages();
    double SecondsLeft() const;

    const ITimeProvider& ownClock;
    std::vector<Seconds> ownProgression;
    std::vector<Time> resourceUsage;
};
