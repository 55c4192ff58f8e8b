/*
 * Answers the questions about names, containers and amounts on which the matching of actions
 * rests. The tests find out what an object can do by casting it to an interface, and since a cast
 * of null gives null, those that take a pointer accept an absent object.
 */
#include "client/core/actions/ObjectTests.h"

#include "client/contracts/ICountable.h"
#include "client/contracts/IFluidView.h"
#include "client/contracts/IHolderView.h"
#include "client/core/definitions/IContainable.h"
#include "client/core/definitions/IContainer.h"
#include "client/core/text/StringManager.h"

namespace Data::Actions
{

bool Matches(const IObject* object, std::string_view name) { return object && object->HasNameOrCategory(name); }
bool Matches(const IObject* object, uint32_t nameId) { return Matches(object, StringManager::GetString(nameId)); }

const IContainer* AsContainer(const IObject* object) { return dynamic_cast<const IContainer*>(object); }

bool IsFilledContainer(const IObject* object)
{
    const IContainer* container = AsContainer(object);
    return container && !container->empty();
}

bool IsEmptyContainer(const IObject* object)
{
    const IContainer* container = AsContainer(object);
    return container && container->empty();
}

bool CanBeUsedWhereItIs(const IObject* tool)
{
    // No tool at all passes, and callers count on that for actions without one. A tool that isn't
    // containable passes too, as its parent isn't looked at.
    const IObject* parent = dynamic_cast<const IContainable*>(tool) ? tool->parent() : nullptr;
    return !AsContainer(parent) && !dynamic_cast<const IHolderView*>(parent);
}

int GetCount(const IObject& object)
{
    if (auto* fluid = dynamic_cast<const IFluidView*>(&object))
        return fluid->volume();
    // A container counts as 1 even if it is countable, so its own count is never taken for an
    // amount.
    auto* countable = AsContainer(&object) ? nullptr : dynamic_cast<const ICountable*>(&object);
    if (!countable)
        return 1;
    return countable->IsStackable() ? countable->GetCurrStackCount() : countable->GetCurrSourceCount();
}

bool IsStack(const IObject* object)
{
    auto* countable = dynamic_cast<const ICountable*>(object);
    return countable && countable->IsStackable() && countable->GetCurrStackCount() > 1;
}

} // namespace Data::Actions
