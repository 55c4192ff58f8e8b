/*
 * Keeps the members of a category grouped by rank in ascending order, which Add maintains at each
 * insertion and the readers rely on.
 */
#include "client/core/definitions/Category.h"

#include "client/core/definitions/ParseUtils.h"
#include "client/core/text/StringManager.h"

namespace Data
{

void Category::Add(std::string_view name, int rank)
{
    auto above = std::find_if(ranks.begin(), ranks.end(), [&](auto& entry) { return entry.Rank > rank; });
    // The entry before the first higher rank is either the wanted one or missing. With ranks 1 and
    // 3, adding 2 inserts an entry between them. Testing for begin first avoids stepping before
    // the list.
    if (above == ranks.begin() || std::prev(above)->Rank != rank)
        above = std::next(ranks.insert(above, {rank, {}}));
    std::prev(above)->Items.push_back(StringManager::StringId(name));
}

std::vector<uint32_t> Category::Items() const { return ItemsAtOrAbove(ParseUtils::noRank); }

std::vector<uint32_t> Category::ItemsAtOrAbove(int rank) const
{
    std::vector<uint32_t> items;
    for (const CategoryRank& entry : ranks)
        if (rank == ParseUtils::noRank || entry.Rank >= rank || entry.Rank == ParseUtils::noRank)
            items.insert(items.end(), entry.Items.begin(), entry.Items.end());
    return items;
}

} // namespace Data
