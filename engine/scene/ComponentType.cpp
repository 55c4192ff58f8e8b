/*
 * Keeps the records of component classes, finds them by name, and holds for each the active
 * components that get frame calls, sorted by age. Walks over that list may nest and may change it:
 * while walks is above zero, additions wait in added and removals only blank their entry, and
 * EndWalk settles both. Field tables are built on first request, from a sample instance.
 */
#include "engine/scene/Component.h"

namespace engine
{

static std::vector<ComponentType*>& Registered()
{
    static std::vector<ComponentType*> types;
    return types;
}
static size_t typeCount = 0;

// Types that want frame calls, for the runtime.
std::vector<ComponentType*>& FrameTypes()
{
    static std::vector<ComponentType*> types;
    return types;
}

ComponentType::ComponentType(std::string name, bool wantsFrame, bool wantsAfterFrame, size_t size, ptrdiff_t offset,
    std::unique_ptr<Component> (*create)())
    : name(std::move(name)),
      index(typeCount++),
      wantsFrame(wantsFrame),
      wantsAfterFrame(wantsAfterFrame),
      size(size),
      offset(offset),
      create(create)
{
}

ComponentType* ComponentType::Find(std::string_view name)
{
    for (ComponentType* type : Registered())
        if (type->name == name)
            return type;
    return nullptr;
}

const std::vector<ComponentType*>& ComponentType::All() { return Registered(); }

void ComponentType::AddToNames(ComponentType& type)
{
    ComponentType* known = Find(type.name);
    if (known && known != &type)
        throw std::logic_error("Two component classes are called " + type.name);
    if (!known)
        Registered().push_back(&type);
}

const FieldTable& ComponentType::fields() const
{
    if (!table)
    {
        // The table holds offsets, not addresses, so the sample may go afterwards. The member is
        // set last, so a Describe that throws leaves it unset.
        auto sample = create();
        FieldTable described;
        Fields fields(described, Instance(*sample), size);
        sample->Describe(fields);
        table = std::move(described);
    }
    return *table;
}

void ComponentType::AddActive(Component& component)
{
    if (active.empty() && added.empty())
        if (auto& types = FrameTypes(); std::find(types.begin(), types.end(), this) == types.end())
            types.push_back(this);
    if (walks > 0)
        added.push_back({component.age, &component});
    else
        InsertByAge({component.age, &component});
}

void ComponentType::InsertByAge(Active entry)
{
    // An equal age goes last: 5 put into 3, 5, 9 lands between the old 5 and 9.
    auto younger = [](const Active& a, const Active& b) { return a.age < b.age; };
    active.insert(std::upper_bound(active.begin(), active.end(), entry, younger), entry);
}

void ComponentType::RemoveActive(Component& component)
{
    auto younger = [](const Active& a, uint64_t age) { return a.age < age; };
    auto place = std::lower_bound(active.begin(), active.end(), component.age, younger);
    // A component removed and added again during one walk has a blank entry here and its live one
    // in added, so the last branch finds it there.
    if (place != active.end() && place->component == &component)
    {
        if (walks > 0)
            place->component = nullptr;
        else
            active.erase(place);
    }
    else
        std::erase_if(added, [&](const Active& entry) { return entry.component == &component; });
}

void ComponentType::EndWalk()
{
    // With two nested walks the first end leaves walks at 1 and touches nothing, as the outer walk
    // still goes over active.
    if (--walks > 0)
        return;
    std::erase_if(active, [](const Active& entry) { return !entry.component; });
    for (const Active& entry : added)
        InsertByAge(entry);
    added.clear();
}

} // namespace engine
