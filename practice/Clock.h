#pragma once

#include <chrono>
#include <functional>

namespace practice
{

using Clock = std::function<std::chrono::system_clock::time_point()>; // tests turn it by hand

// As the messages tell time.
inline uint64_t Milliseconds(const Clock& clock)
{
    return uint64_t(std::chrono::duration_cast<std::chrono::milliseconds>(clock().time_since_epoch()).count());
}

} // namespace practice
