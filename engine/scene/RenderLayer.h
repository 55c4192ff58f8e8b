#pragma once

#include "engine/base/Standard.h"

namespace engine
{

// Named layers of objects, by which cameras choose what they see. There are 32; the first use of a name takes
// the next free one.
class RenderLayer
{
public:
    static int Of(std::string_view name); // 0 is "Default"
    static const std::string& NameOf(int layer);
    static uint32_t Mask(std::initializer_list<std::string_view> names);
};

} // namespace engine
