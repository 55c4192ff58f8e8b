#pragma once

#include "engine/base/Standard.h"

namespace Data
{

// Reads the small texts in definitions.
struct ParseUtils
{
    static constexpr int noRank = -1;

    // "tool$2" names the category tool and the rank 2.
    static std::pair<std::string_view, int> GetNameAndRank(std::string_view name);

    static bool GetBool(std::string_view source, bool defaultValue);
    static int GetInt(std::string_view source, int defaultValue);
};

struct CategoryHelper
{
    // Whether the full name is that of an object's default state, which has no "." in it.
    static bool IsDefaultState(std::string_view name) { return name.find('.') == name.npos; }
};

} // namespace Data
