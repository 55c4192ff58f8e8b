#pragma once

#include "engine/base/Standard.h"

// What lies in something, by ids of objects, each with what lies in it in turn.
struct ContainedInfo
{
    int objectId = 0;
    std::vector<ContainedInfo> contained;

    bool operator==(const ContainedInfo&) const = default;

    // From a text for each thing: its id, then those of what it holds, as in "12:7:9". None when one is no number.
    static std::optional<std::vector<ContainedInfo>> Parse(
        const std::vector<std::string>& tokens, std::string_view delimiters = ":");
};
