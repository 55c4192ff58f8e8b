/*
 * Decides whether a thing may go into a container, by checks from both sides: the container lists
 * what it admits, and the thing lists the containers it accepts. canHold adds content type and
 * size to this, while the SupportsContentObject pair compares names and categories alone. Contents
 * and identity come from the two virtual functions that the concrete kind supplies.
 */
#include "client/core/definitions/ContainerRules.h"

#include "client/contracts/IObject.h"
#include "client/core/definitions/IContainable.h"
#include "schema/Messages.h"

namespace Data
{

using zell::objdef::EContainable;

// An empty list sets no limit, so it admits everything.
template <typename List, typename Test>
static bool EmptyOrAny(const List& list, Test test)
{
    return list.empty() || std::any_of(list.begin(), list.end(), test);
}

// Here a whole entry names a state or a category: one with a rank admits nothing by its category.
static bool ListsWithoutRanks(const std::vector<std::string>& allowed, const DataObject& item)
{
    return EmptyOrAny(allowed,
        [&](const std::string& name)
        {
            return name == item.fullname() || std::any_of(item.categories().begin(), item.categories().end(),
                                                  [&](const ObjectCategory& tag) { return tag.name == name; });
        });
}

bool ContainerRules::IsAmong(const std::vector<std::string>& allowedContainers) const
{
    return EmptyOrAny(allowedContainers, [&](const std::string& name) { return container().HasNameOrCategory(name); });
}

bool ContainerRules::canHold(const DataObject& item) const
{
    // Cheap to state but all required: the thing can be contained, both lists agree and its
    // content type is allowed.
    if (!item.containable() || !ListsWithoutRanks(contents().allowed_contained_objects, item) ||
        !IsAmong(item.allowed_containers()) || !SupportsContentType(item.contentType()))
        return false;
    if (item.contentType() == ContentType::Liquid || item.contentType() == ContentType::Grain)
        return true; // as much as there is room for
    // Limits are inclusive, and the stricter volume wins: a thing of volume 5 fails a unit limit
    // of 4 even if 10 fit in total. What is already inside, and the count, play no part here.
    return item.volume() <= contents().max_contained_volume && item.weight() <= contents().max_contained_weight &&
           item.volume() <= contents().max_allowed_unit_vol;
}

bool ContainerRules::SupportsContentType(ContentType contentType) const
{
    auto& types = contents().allowed_contained_types;
    // Unlike the lists of names, an empty list of types admits nothing.
    return std::find(types.begin(), types.end(), ObjectData::ConvertContentType(contentType)) != types.end();
}

bool ContainerRules::SupportsAnyValidContentType() const
{
    auto& types = contents().allowed_contained_types;
    // A list that holds nothing but none counts as supporting no type.
    return std::any_of(types.begin(), types.end(), [](EContainable type) { return type != EContainable::none; });
}

bool ContainerRules::SupportsContentObject(const IContainable& item) const
{
    // The cast gives null for something that is no IObject; it then passes only if the container's
    // list is empty.
    auto* object = dynamic_cast<const IObject*>(&item);
    return IsAmong(item.allowedContainers()) &&
           EmptyOrAny(contents().allowed_contained_objects,
               [&](const std::string& name) { return object && object->HasNameOrCategory(name); });
}

bool ContainerRules::SupportsContentObject(const DataObject& dataObject) const
{
    return IsAmong(dataObject.allowed_containers()) &&
           EmptyOrAny(contents().allowed_contained_objects,
               [&](const std::string& name) { return dataObject.HasNameOrCategory(name); });
}

} // namespace Data
