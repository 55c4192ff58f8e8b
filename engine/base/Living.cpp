/*
 * Throws when a reference that reads as none is used, naming the type found in the caller's
 * signature text.
 */
#include "engine/base/Living.h"

namespace engine
{

void ThrowNoneReferred(std::string_view function)
{
    std::string_view type = function.substr(function.rfind("T = ") + 4); // "... [T = engine::Image]"
    type.remove_suffix(1);
    throw std::logic_error(fmt::format("a reference to {} reads as none", type));
}

} // namespace engine
