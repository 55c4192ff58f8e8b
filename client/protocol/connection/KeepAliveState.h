#pragma once

#include "engine/base/Standard.h"

struct IRemoteIOHandle;

// Measures the round trip to the game server: at most one ping is under way, the next one leaves 1.5 seconds after the
// last or, when the answer took longer, at once. Answers are timed on the network thread, all else on the main thread.
class KeepAliveState
{
public:
    static int64_t GetNowTimeInMs();

    void SendKeepAlivePing(IRemoteIOHandle& sender, int64_t now = GetNowTimeInMs());
    // Once a frame: brings both times up to date and sends a ping when one is due.
    void SendKeepAlivePing(IRemoteIOHandle& sender, int& avgRtt, int& latestRtt, int64_t now = GetNowTimeInMs());
    void RecvKeepAlivePong(int64_t now = GetNowTimeInMs()); // throws when no ping is under way
    bool started() const;

private:
    static constexpr int64_t never = std::numeric_limits<int64_t>::max();
    static constexpr int interval = 1500;

    int CalcAvgRttTime(int& latestRtt, int64_t now) const;

    mutable std::mutex lock;         // for all below
    std::optional<int64_t> pingTime; // of the ping under way
    int64_t nextTime = never;
    std::array<int, 5> times{-1, -1, -1, -1, -1}; // a ring
    size_t nexti = 0;                             // the oldest
    bool hasStarted = false;
};
