/*
 * Turns layer names into their positions in one fixed list and back; the default index 2 relies on
 * Default staying third.
 */
#include "engine/draw/SortingLayer.h"

namespace engine
{

const std::vector<std::string>& SortingLayer::Names()
{
    static const std::vector<std::string> names{"Ground", "Floor", "Default", "Effects", "Interface"};
    return names;
}

const std::string& SortingLayer::name() const { return Names().at(size_t(index)); }

std::optional<SortingLayer> SortingLayer::Find(std::string_view name)
{
    auto known = std::find(Names().begin(), Names().end(), name);
    if (known == Names().end())
        return std::nullopt;
    // The distance from the start is the index: Floor gives 1.
    return SortingLayer{int(known - Names().begin())};
}

bool FieldText<SortingLayer>::Read(std::string_view text, SortingLayer& value)
{
    // An unknown name leaves the default layer in value and returns false.
    auto known = SortingLayer::Find(text);
    value = known.value_or(SortingLayer{});
    return known.has_value();
}

} // namespace engine
