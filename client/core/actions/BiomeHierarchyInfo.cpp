/*
 * Derives a hierarchy of biomes from the spelling of their enum names and answers questions about
 * it. The map of parents is built once, at the first lookup. The other queries climb it through
 * getParentOrSelf, where a biome without a parent returns itself and so ends the climb.
 */
#include "client/core/actions/BiomeHierarchyInfo.h"

#include "schema/Messages.h"

using namespace zell::data;

namespace Game
{

// By the names: the parent's is the biome's without its last word.
static std::map<BiomeId, BiomeId> ReadParents()
{
    std::map<std::string_view, BiomeId> byName;
    for (BiomeId id : EnumValuesBiomeId())
        byName[EnumNameBiomeId(id)] = id;
    std::map<BiomeId, BiomeId> parents;
    // savanna_dry looks for savanna. In a name without an underscore rfind gives npos, substr
    // keeps the whole name, and the biome becomes its own parent.
    for (auto [name, id] : byName)
        if (auto parent = byName.find(name.substr(0, name.rfind('_'))); parent != byName.end())
            parents[id] = parent->second;
    return parents;
}

BiomeId BiomeHierarchyInfo::getParentOrSelf(BiomeId id)
{
    static const std::map<BiomeId, BiomeId> parents = ReadParents();
    auto found = parents.find(id); // terrain can hold biomes that this program doesn't know
    return found == parents.end() ? id : found->second;
}

std::vector<BiomeId> BiomeHierarchyInfo::SelfAndParents(BiomeId id)
{
    std::vector<BiomeId> chain{id};
    while (hasParent(chain.back()))
        chain.push_back(getParentOrSelf(chain.back()));
    return chain;
}

bool BiomeHierarchyInfo::IsSameOrSubBiomeOf(BiomeId sub, BiomeId super)
{
    std::vector<BiomeId> chain = SelfAndParents(sub);
    return std::find(chain.begin(), chain.end(), super) != chain.end();
}

std::optional<BiomeId> BiomeHierarchyInfo::FindCommonParent(std::span<const BiomeId> biomeIds)
{
    if (biomeIds.empty())
        return std::nullopt;
    // The chain starts with the closest biome, so the first that covers all is the answer.
    for (BiomeId parent : SelfAndParents(biomeIds.front()))
        if (std::all_of(biomeIds.begin(), biomeIds.end(), [&](BiomeId id) { return IsSameOrSubBiomeOf(id, parent); }))
            return parent;
    return std::nullopt;
}

} // namespace Game
