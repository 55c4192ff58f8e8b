/*
 * Splits an object's full name at its points: "Door.open.x" gives type "Door" and state "open",
 * while plain "Door" keeps the state "default".
 */
#include "client/protocol/changes/InstanceUpdate.h"

namespace Protocol::Changes
{

InstanceUpdate::InstanceUpdate(std::string_view fullName, uint64_t instanceId, uint64_t parentId)
    : stateName("default"), instanceId(instanceId), parentId(parentId)
{
    size_t point = fullName.find('.');
    typeName = fullName.substr(0, point);
    if (point == fullName.npos)
        return;
    fullName.remove_prefix(point + 1);
    stateName = fullName.substr(0, fullName.find('.'));
}

} // namespace Protocol::Changes
