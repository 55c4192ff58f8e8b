/*
 * Picks or checks members of a ranked category by what a player knows. The walks start at the last
 * rank, because Category keeps its ranks in ascending order, and those with a least rank stop at
 * the first one below it. Known filters a single rank and keeps its order, which decides the
 * results that depend on position.
 */
#include "client/core/actions/Utils.h"

#include "client/core/definitions/ParseUtils.h"

namespace Data::Actions
{

static std::vector<uint32_t> Known(const std::vector<uint32_t>& items, const IKnowledge& player)
{
    std::vector<uint32_t> known;
    std::copy_if(items.begin(), items.end(), std::back_inserter(known),
        [&](uint32_t item) { return player.HasKnowledgeOf(item); });
    return known;
}

static bool Has(const std::vector<uint32_t>& items, uint32_t item)
{
    return std::find(items.begin(), items.end(), item) != items.end();
}

// Those of the highest rank that has any.
static std::vector<uint32_t> HighestKnown(int minRank, const Category& category, const IKnowledge& player)
{
    // With ranks 1, 3 and 5 and a least rank of 2, this looks at 5, then at 3, and never at 1.
    for (int i = category.RankCount() - 1; i >= 0 && category.Get(i).second >= minRank; i--)
        if (auto known = Known(category.Get(i).first, player); !known.empty())
            return known;
    return {};
}

uint32_t Utils::GetOneOfHighestKnownId(int minRank, const Category& category, const IKnowledge& player)
{
    auto known = HighestKnown(minRank, category, player);
    // 0 stands for no item, so callers must test for it before using the id.
    return known.empty() ? 0 : known.front();
}

bool Utils::ContainsItem(uint32_t target, const Category& category, const IKnowledge& player)
{
    // No least rank applies here: a known member counts wherever it stands.
    for (int i = category.RankCount() - 1; i >= 0; i--)
        if (Has(category.Get(i).first, target) && player.HasKnowledgeOf(target))
            return true;
    return false;
}

bool Utils::IdIsHighestKnown(uint32_t id, int minRank, const Category& category, const IKnowledge& player)
{
    return Has(HighestKnown(minRank, category, player), id);
}

bool Utils::IdIsOptimalKnown(uint32_t id, int minRank, const Category& category, const IKnowledge& player)
{
    // Collects known members from the highest rank down until there are two, then accepts just the
    // second. With 7 at rank 3 and 8 and 9 at rank 2, all known, only 8 passes.
    std::vector<uint32_t> known;
    for (int i = category.RankCount() - 1; i >= 0 && category.Get(i).second >= minRank; i--)
    {
        auto more = Known(category.Get(i).first, player);
        known.insert(known.end(), more.begin(), more.end());
        if (known.size() >= 2)
            return known[1] == id;
    }
    // Fewer than two are known: a single one is accepted, and with none every id fails.
    return Has(known, id);
}

bool Utils::ValidateItemCategory(
    std::string_view field, uint32_t itemId, const CategoriesByName& categories, const IKnowledge& player)
{
    auto [name, rank] = ParseUtils::GetNameAndRank(field);
    // A field without a rank, or with a name that is no category, sets no condition, so every item
    // passes.
    auto* category = rank == ParseUtils::noRank ? nullptr : categories.Find(name);
    return !category || IdIsOptimalKnown(itemId, rank, **category, player);
}

} // namespace Data::Actions
