#pragma once

#include "client/protocol/changes/BlessingUpdates.h"

namespace Game::Blessing
{

// A blessing in force. While it is paused, the time that it has left stands still.
struct BlessingObj
{
    using Time = std::chrono::system_clock::time_point;
    using Span = std::chrono::system_clock::duration;

    std::shared_ptr<const BlessingDef> def;
    bool paused = false;
    Span validPeriod{}; // from the server's word on
    Time validUntil{};

    // The milliseconds are what is left when paused, else the end in Unix time.
    BlessingObj(std::shared_ptr<const BlessingDef> def, bool paused, uint64_t durMillis, Time now);

    // Whether both run equally long, whichever blessings they are.
    bool Equals(const BlessingObj& other) const;
};

} // namespace Game::Blessing
