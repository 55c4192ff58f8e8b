#pragma once

#include "client/core/definitions/WireEnums.h"

namespace Game
{

// Biomes have more general ones above them: savanna_dry_grassy is a savanna_dry, which is a savanna.
struct BiomeHierarchyInfo
{
    static zell::data::BiomeId getParentOrSelf(zell::data::BiomeId id);
    static bool hasParent(zell::data::BiomeId id) { return getParentOrSelf(id) != id; }

    static std::vector<zell::data::BiomeId> SelfAndParents(zell::data::BiomeId id); // the most general one last
    static bool IsSameOrSubBiomeOf(zell::data::BiomeId sub, zell::data::BiomeId super);

    // The closest one that covers them all, or none.
    static std::optional<zell::data::BiomeId> FindCommonParent(std::span<const zell::data::BiomeId> biomeIds);
};

} // namespace Game
