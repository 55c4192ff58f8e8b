/*
 * Hands out layer numbers by name: a name's place in one growing list is its number, so numbers
 * stay fixed while the program runs.
 */
#include "engine/scene/RenderLayer.h"

namespace engine
{

static std::vector<std::string>& Names()
{
    static std::vector<std::string> names{"Default"};
    return names;
}

int RenderLayer::Of(std::string_view name)
{
    auto& names = Names();
    auto known = std::find(names.begin(), names.end(), name);
    if (known == names.end())
    {
        // A mask has 32 bits, one for each layer.
        if (names.size() == 32)
            throw std::length_error("There are 32 render layers at most");
        known = names.insert(names.end(), std::string(name));
    }
    return int(known - names.begin());
}

const std::string& RenderLayer::NameOf(int layer) { return Names().at(size_t(layer)); }

uint32_t RenderLayer::Mask(std::initializer_list<std::string_view> names)
{
    uint32_t mask = 0;
    for (std::string_view name : names)
        mask |= 1u << Of(name);
    return mask;
}

} // namespace engine
