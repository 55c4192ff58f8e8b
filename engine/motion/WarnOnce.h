#pragma once

#include "engine/base/Log.h"

namespace engine
{

// For faults of content that many objects share: one line for all of them.
inline void WarnOnce(const std::string& text)
{
    static std::set<std::string> told;
    if (told.insert(text).second)
        Log::Warning("{}", text);
}

} // namespace engine
