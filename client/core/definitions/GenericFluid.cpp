/*
 * Works out a fluid's content type, and its weight from unit weight and volume.
 */
#include "client/core/definitions/GenericFluid.h"

#include "schema/Messages.h"

namespace Data
{

ContentType GenericFluid::contentType() const
{
    return shared().contained_type == zell::objdef::EContainable::grain ? ContentType::Grain : ContentType::Liquid;
}

int GenericFluid::weight() const
{
    // Multiplied in 64 bits, since the product may not fit an int.
    int64_t weight = int64_t(shared().unit_weight) * volume();
    return int(std::clamp<int64_t>(weight, std::numeric_limits<int>::min(), std::numeric_limits<int>::max()));
}

} // namespace Data
