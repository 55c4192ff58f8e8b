/*
 * Turns small definition texts into values, with a fallback instead of an error.
 */
#include "client/core/definitions/ParseUtils.h"

#include "engine/base/Text.h"

namespace Data
{

std::pair<std::string_view, int> ParseUtils::GetNameAndRank(std::string_view name)
{
    // The last "$" counts: "a$b$3" gives "a$b" and 3. "$2" and "tool$" stay whole without a rank,
    // while "tool$x" gives "tool" and noRank. The returned name points into the argument's text.
    size_t sign = name.rfind('$');
    if (sign == name.npos || sign == 0 || sign + 1 == name.size())
        return {name, noRank};
    return {name.substr(0, sign), GetInt(name.substr(sign + 1), noRank)};
}

bool ParseUtils::GetBool(std::string_view source, bool defaultValue)
{
    std::string text = engine::ToLower(std::string(engine::Trim(source)));
    return text == "true" ? true : text == "false" ? false : defaultValue;
}

int ParseUtils::GetInt(std::string_view source, int defaultValue)
{
    return engine::ParseInt(engine::Trim(source)).value_or(defaultValue);
}

} // namespace Data
