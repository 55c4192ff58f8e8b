#pragma once

#include "engine/base/Standard.h"

#include <thread>

// Asks again, as a frame loop would, until the answer is yes or a minute has passed, which only a fault takes.
template <typename Test>
bool WaitFor(Test test)
{
    for (auto end = std::chrono::steady_clock::now() + std::chrono::minutes(1); std::chrono::steady_clock::now() < end;
         std::this_thread::sleep_for(std::chrono::milliseconds(1)))
        if (test())
            return true;
    return false;
}
