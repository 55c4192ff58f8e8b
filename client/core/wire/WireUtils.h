#pragma once

#include "client/contracts/TechLevel.h"
#include "client/core/definitions/WireEnums.h"

namespace Protocol::Serialization::Utils
{

// The ages of the wire count from 0 and have neither None nor the bonus age. Both throw std::out_of_range.
TechLevel ToTechLevel(zell::objdef::ETechAge techAge);
zell::objdef::ETechAge ToTechAge(TechLevel level);

} // namespace Protocol::Serialization::Utils
