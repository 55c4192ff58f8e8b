/*
 * Turns a remaining time into text for the countdowns of the blessing panels.
 */
#pragma once

#include "engine/base/Standard.h"

// "1:02:00:00" with days, "02:00:00" without; what is over is zero.
inline std::string FormatTimeLeft(std::chrono::system_clock::duration left)
{
    using namespace std::chrono;
    const int64_t total = std::max<int64_t>(0, duration_cast<seconds>(left).count());
    // 93784 seconds give 1 day, 2 hours, 3 minutes and 4 seconds: "1:02:03:04".
    const int64_t days = total / 86400, hours = total / 3600 % 24, minutes = total / 60 % 60, rest = total % 60;
    return days ? fmt::format("{}:{:02}:{:02}:{:02}", days, hours, minutes, rest)
                : fmt::format("{:02}:{:02}:{:02}", hours, minutes, rest);
}
