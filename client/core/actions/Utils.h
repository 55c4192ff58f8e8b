#pragma once

#include "client/contracts/IKnowledge.h"
#include "client/core/definitions/CategoriesByName.h"

namespace Data::Actions
{

// Which members of a ranked category matter to a player who knows only some of them.
struct Utils
{
    // The first known member of the highest rank, not below the least one, that has any; 0 when there is none.
    static uint32_t GetOneOfHighestKnownId(int minRank, const Category& category, const IKnowledge& player);

    static bool ContainsItem(uint32_t target, const Category& category, const IKnowledge& player); // and knows it
    static bool IdIsHighestKnown(uint32_t id, int minRank, const Category& category, const IKnowledge& player);
    static bool IdIsOptimalKnown(uint32_t id, int minRank, const Category& category, const IKnowledge& player);
    // Whether the item is a sensible choice where a definition names a ranked category. Any is where it doesn't.
    static bool ValidateItemCategory(
        std::string_view field, uint32_t itemId, const CategoriesByName& categories, const IKnowledge& player);
};

} // namespace Data::Actions
