#pragma once

#include "client/core/definitions/ParseUtils.h"

namespace Data
{

// A tag of an object's state: the state belongs to the category, at a rank or without one.
struct ObjectCategory
{
    std::string name;
    int rank = ParseUtils::noRank;

    explicit ObjectCategory(std::string_view text)
    {
        auto [categoryName, categoryRank] = ParseUtils::GetNameAndRank(text);
        name = categoryName;
        rank = categoryRank;
    }
    ObjectCategory(std::string name, int rank) : name(std::move(name)), rank(rank) {}

    auto operator<=>(const ObjectCategory&) const = default; // by name, then by rank
};

} // namespace Data
