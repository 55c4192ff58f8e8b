#include "client/map/BiomeUtils.h"

#include "engine/scene/EnumNames.h"

namespace Map
{

using Names = engine::EnumNames<BiomeId>;

static constexpr size_t biomeCount = size_t(BiomeId::ocean_shore_snow) + 1;

// The parent of "savanna_dry_grassy" is "savanna_dry".
static BiomeId ParentByName(BiomeId biome)
{
    std::string_view name = Names::Of(biome);
    size_t end = name.rfind('_');
    return end == name.npos ? biome : Names::Find(name.substr(0, end)).value();
}

static const std::array<BiomeId, biomeCount>& Parents()
{
    static const auto parents = []
    {
        std::array<BiomeId, biomeCount> parents{};
        for (size_t i = 0; i < biomeCount; i++)
            if (!Names::Of(BiomeId(i)).empty())
                parents[i] = ParentByName(BiomeId(i));
        return parents;
    }();
    return parents;
}

BiomeId BiomeUtils::getSuperBiome(BiomeId biome, Ancestor which)
{
    const auto& parents = Parents();
    if (size_t(biome) >= parents.size())
        return BiomeId::unknown;
    BiomeId parent = parents[size_t(biome)];
    while (which == Ancestor::Root && parents[size_t(parent)] != parent)
        parent = parents[size_t(parent)];
    return parent;
}

bool BiomeUtils::testSameOrSubBiomeOf(BiomeId sub, BiomeId super)
{
    while (sub != super)
    {
        BiomeId parent = getSuperBiome(sub, Ancestor::Parent);
        if (parent == sub)
            return false;
        sub = parent;
    }
    return true;
}

} // namespace Map
