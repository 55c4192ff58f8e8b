#pragma once

#include "engine/base/Log.h"

namespace engine
{

// Runs callbacks of others: a failure is logged and does not swallow the input that follows.
template <typename Call>
void Guarded(std::string_view what, Call call)
{
    try
    {
        call();
    }
    catch (const std::exception& failure)
    {
        Log::Error("Input '{}' failed: {}", what, failure.what());
    }
}

} // namespace engine
