#pragma once

#include "engine/base/Log.h"

namespace engine
{

// Runs callbacks of others: a failure is logged, ends here and does not swallow what follows. Answers whether all
// went well.
template <typename Call>
bool Guarded(std::string_view what, Call&& call)
{
    try
    {
        call();
        return true;
    }
    catch (const std::exception& failure)
    {
        Log::Error("'{}' failed: {}", what, failure.what());
        return false;
    }
}

} // namespace engine
