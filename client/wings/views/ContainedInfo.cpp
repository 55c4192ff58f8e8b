/*
 * Reads ids from texts into things with their contents, one level deep. A single part that is no
 * number makes the whole result none.
 */
#include "client/wings/views/ContainedInfo.h"

#include "engine/base/Text.h"

std::optional<std::vector<ContainedInfo>> ContainedInfo::Parse(
    const std::vector<std::string>& tokens, std::string_view delimiters)
{
    std::vector<ContainedInfo> things;
    for (std::string_view rest : tokens)
    {
        std::optional<ContainedInfo> thing;
        // "12:7:9" goes on as "7:9", then "9". The first round either sets `thing` or returns, so
        // it is filled after the loop.
        for (size_t end = 0; end != rest.npos; rest.remove_prefix(end == rest.npos ? 0 : end + 1))
        {
            end = rest.find_first_of(delimiters);
            auto id = engine::ParseInt(rest.substr(0, end));
            if (!id)
                return std::nullopt;
            if (thing)
                thing->contained.push_back({*id, {}});
            else
                thing = ContainedInfo{*id, {}};
        }
        things.push_back(std::move(*thing));
    }
    return things;
}
