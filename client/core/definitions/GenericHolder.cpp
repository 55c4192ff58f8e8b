/*
 * Decides whether a holder accepts something, by comparing it with the allowed types of the
 * holder's current state.
 */
#include "client/core/definitions/GenericHolder.h"

#include "client/contracts/IObject.h"

namespace Data
{

bool GenericHolder::canHold(const IObject& content) const
{
    auto& types = shared().allowed_held_types;
    // The content judges each entry itself.
    return std::any_of(types.begin(), types.end(), [&](auto& type) { return content.HasNameOrCategory(type); });
}

bool GenericHolder::canHold(const DataObject& item) const
{
    auto& types = shared().allowed_held_types;
    // Compares plain strings, so "tool$2" doesn't match a tag named "tool", whatever its rank.
    auto listed = [&](const std::string& name) { return std::find(types.begin(), types.end(), name) != types.end(); };
    return listed(item.fullname()) || std::any_of(item.categories().begin(), item.categories().end(),
                                          [&](const ObjectCategory& tag) { return listed(tag.name); });
}

} // namespace Data
