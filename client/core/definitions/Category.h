#pragma once

#include "engine/base/Standard.h"

namespace Data
{

// The members of a category by rank, the lowest first. Members without a rank (-1) come before all others.
class Category
{
public:
    void Add(std::string_view name, int rank); // a full name

    int RankCount() const { return int(ranks.size()); }
    std::pair<const std::vector<uint32_t>&, int> Get(int i) const
    {
        return {ranks[size_t(i)].Items, ranks[size_t(i)].Rank};
    }

    std::vector<uint32_t> Items() const;
    std::vector<uint32_t> ItemsAtOrAbove(int rank) const; // and those without a rank

private:
    struct CategoryRank
    {
        int Rank;
        std::vector<uint32_t> Items; // ids of full names
    };
    std::vector<CategoryRank> ranks;
};

} // namespace Data
