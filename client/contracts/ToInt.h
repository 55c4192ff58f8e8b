#pragma once

#include "engine/base/Standard.h"

// The server's whole numbers can have any size. Whoever works with two of them does so in 64 bits, and what an int
// can't hold is cut at the end:
//     ToInt(int64_t(now) - before)
inline int ToInt(int64_t value)
{
    using Limits = std::numeric_limits<int>;
    return int(std::clamp<int64_t>(value, Limits::min(), Limits::max()));
}
