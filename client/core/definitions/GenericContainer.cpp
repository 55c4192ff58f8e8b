/*
 * Clones a container in its current state, but with that state's default instance values.
 */
#include "client/core/definitions/GenericContainer.h"

namespace Data
{

std::unique_ptr<DataObject> GenericContainer::Clone() const
{
    auto copy = std::make_unique<GenericContainer>(*this);
    copy->TakeDefaults();
    return copy;
}

} // namespace Data
