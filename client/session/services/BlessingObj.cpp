/*
 * Turns the server's milliseconds into an end and a remaining span, both fixed at construction.
 */
#include "client/session/services/BlessingObj.h"

namespace Game::Blessing
{

using namespace std::chrono;

// Far beyond any blessing, and safe to calculate with.
static milliseconds Clamped(uint64_t millis)
{
    constexpr uint64_t longest = uint64_t(duration_cast<milliseconds>(hours(24 * 365 * 100)).count());
    return milliseconds(int64_t(std::min(millis, longest)));
}

BlessingObj::BlessingObj(std::shared_ptr<const BlessingDef> def, bool paused, uint64_t durMillis, Time now)
    : def(std::move(def)), paused(paused)
{
    // Paused, 5000 gives an end of now + 5 s; otherwise 5000 counts from the Unix epoch.
    validUntil = (paused ? now : Time()) + Clamped(durMillis);
    validPeriod = validUntil - now;
}

bool BlessingObj::Equals(const BlessingObj& other) const
{
    if (paused != other.paused)
        return false;
    // A paused one's validUntil depends on when it was built, so the span is compared.
    return paused ? validPeriod == other.validPeriod : abs(validUntil - other.validUntil) < milliseconds(100);
}

} // namespace Game::Blessing
