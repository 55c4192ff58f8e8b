/*
 * Measures round trips with pings and their answers, and spaces the pings by an interval. Sending
 * notes the time and blocks the next ping, the answer stores the round trip in a ring and sets
 * when the next is due, and the polling overload reports the figures and sends when that time has
 * passed. A lock guards this shared state.
 */
#include "client/protocol/connection/KeepAliveState.h"

#include "client/protocol/connection/IRemoteIOHandle.h"
#include "schema/Build.h"

int64_t KeepAliveState::GetNowTimeInMs()
{
    auto now = std::chrono::steady_clock::now().time_since_epoch();
    return std::chrono::duration_cast<std::chrono::milliseconds>(now).count();
}

void KeepAliveState::SendKeepAlivePing(IRemoteIOHandle& sender, int64_t now)
{
    static const schema::Bytes ping = schema::ClientMessage(zell::KeepAlive(1));
    {
        std::lock_guard guard(lock);
        pingTime = now;
        nextTime = never; // until the answer has come
        hasStarted = true;
    }
    sender.OutputBytes(ping);
}

void KeepAliveState::SendKeepAlivePing(IRemoteIOHandle& sender, int& avgRtt, int& latestRtt, int64_t now)
{
    bool due = false;
    {
        std::lock_guard guard(lock);
        avgRtt = CalcAvgRttTime(latestRtt, now);
        due = nextTime < now;
    }
    // Sending takes the lock itself, so it happens after the block above has released it.
    if (due)
        SendKeepAlivePing(sender, now);
}

void KeepAliveState::RecvKeepAlivePong(int64_t now)
{
    std::lock_guard guard(lock);
    if (!pingTime)
        throw std::runtime_error("the server has answered a ping that was never sent");
    int rtt = int(now - *pingTime);
    pingTime.reset();
    times[nexti] = rtt;
    nexti = (nexti + 1) % times.size();
    // Pings start about one interval apart: with an interval of 1000 and a round trip of 80, the
    // next is due in 920. After a slower answer it is due at once.
    nextTime = rtt >= interval ? 0 : now + (interval - rtt);
}

bool KeepAliveState::started() const
{
    std::lock_guard guard(lock);
    return hasStarted;
}

// The mean of the newest four answers. A ping that is overdue counts like one.
int KeepAliveState::CalcAvgRttTime(int& latestRtt, int64_t now) const
{
    static constexpr int firstAnswerOverdue = 3000;
    int sum = 0, count = 0;
    for (size_t i = 0; i < times.size(); i++)
        if (i != nexti && times[i] >= 0)
        {
            sum += times[i];
            count++;
            if ((i + 1) % times.size() == nexti)
                latestRtt = times[i];
        }

    int pending = pingTime ? int(now - *pingTime) : -1;
    if (count == 0)
        return pending > firstAnswerOverdue ? latestRtt = pending : IRemoteIOHandle::unknownRtt;
    float average = float(sum) / float(count);
    // A waiting ping counts only once it exceeds the average: answers of 40 and 60 with 200
    // pending give 300 / 3 = 100.
    if (average < float(pending))
    {
        average = float(sum + pending) / float(count + 1);
        latestRtt = pending;
    }
    return int(std::lrint(average)); // halves to the even neighbour
}
