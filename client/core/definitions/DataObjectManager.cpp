/*
 * Builds a catalogue of prototypes keyed by object name, with side tables for categories, shown
 * states and blessings, and answers lookups from it. Initialize readies the tables, enters the
 * usable definitions and then sorts the blessing lists, which needs the prototypes in place. A
 * lookup by full name splits it at the first dot: the left part finds the prototype, the right
 * part sets the state on a clone, so the shared prototype stays as it was. Ids hold for one
 * StringManager epoch; after a change the next Initialize rebuilds the tables that use them.
 */
#include "client/core/definitions/DataObjectManager.h"

#include "client/core/actions/Utils.h"
#include "client/core/definitions/Kinds.h"
#include "client/core/text/CompositeFormat.h"
#include "client/core/text/StringManager.h"
#include "engine/base/Log.h"

using namespace engine;
using Data::DataObject;
using Data::ParseUtils;
using Data::StringManager;

// Without a dot, find gives npos and substr returns the whole name, so a bare object name passes
// through unchanged.
static std::string_view ObjectPart(std::string_view fullName) { return fullName.substr(0, fullName.find('.')); }
static std::string_view StatePart(std::string_view fullName)
{
    size_t point = fullName.find('.');
    return point == fullName.npos ? std::string_view() : fullName.substr(point + 1);
}

// --- Loading

void DataObjectManager::Initialize(const Definitions& definitions)
{
    StartTables(definitions);
    for (auto& definition : definitions)
    {
        if (!definition)
            continue;
        // Reset takes the front of the state list, so a definition without states must not get as
        // far as Register.
        if (definition->states().empty())
        {
            Log::Error("the object '{}' has no state and is left out", definition->name);
            continue;
        }
        // Ends the whole load, unlike the two cases above: later definitions, the sorting and the
        // entry for "nothing" are not reached.
        if (definition->kind() == "Unknown")
            return Log::Error("Unsupported data object class Data.{}", definition->kind());
        Register(definition);
    }
    SortBlessings();
    RegisterNothing();
}

// Must run before the first Register, because RegisterStates dereferences ownCategoryMembers and
// files everything under ids of the current epoch.
void DataObjectManager::StartTables(const Definitions& coming)
{
    if (epoch != StringManager::Epoch())
    {
        // Names have been numbered anew. What stays of the old objects is entered again under their new ids.
        epoch = StringManager::Epoch();
        ownCategoryMembers.emplace();
        categoriesByName = {};
        showNameMap.clear();
        objBlessingToObjList = {};
        // Objects about to be registered are left out of the re-entry below, or their states would
        // be added to the blessing lists twice. "nothing" is among them because RegisterNothing
        // makes it afresh.
        std::set<std::string_view> replaced{"nothing"};
        for (auto& definition : coming)
            if (definition)
                replaced.insert(definition->name);
        for (auto& [name, prototype] : objectClasses)
            if (!replaced.contains(name))
                RegisterStates(*prototype);
    }
    // ClearTemporaryObjectConstructionData has dropped the table by id. It is refilled from the
    // table by name with the same shared Category objects, so a later Add shows up in both.
    if (!ownCategoryMembers)
    {
        ownCategoryMembers.emplace();
        for (auto& [name, category] : categoriesByName)
            ownCategoryMembers->emplace(StringManager::StringId(name), category);
    }
}

void DataObjectManager::Register(const std::shared_ptr<const Data::ObjectData>& definition)
{
    std::shared_ptr<DataObject> prototype = definition->NewObject();
    prototype->Initialize(definition);
    objectClasses[definition->name] = prototype;
    RegisterStates(*prototype);
}

// Enters each state of the prototype in the tables for categories, shown states and blessings. It
// leaves objectClasses alone, so StartTables can call it while looping over that map.
void DataObjectManager::RegisterStates(const DataObject& prototype)
{
    // The bonus lists are virtual and may depend on the current state, so a private clone is
    // stepped through the states instead of the shared prototype.
    Copy copy = prototype.Clone();
    for (auto& state : prototype.allStates())
    {
        for (const Data::ObjectCategory& tag : state->categories)
        {
            // A new id yields a null pointer here; the category made for it is then stored in both
            // tables as one shared object.
            auto& category = (*ownCategoryMembers)[StringManager::StringId(tag.name)];
            if (!category)
                category = categoriesByName[tag.name] = std::make_shared<Category>();
            category->Add(state->name, tag.rank);
        }

        uint32_t id = StringManager::StringId(state->name);
        // Only states shown as another one get an entry, which is why a failed lookup in this
        // table means that the state stands for itself.
        if (state->showState != state->name)
            showNameMap[id] = StringManager::StringId(state->showState);

        copy->SetState(state->name);
        for (auto* bonus : {&copy->worn_bonus(), &copy->held_bonus(), &copy->food_bonus()})
            for (const std::string& blessing : *bonus)
                objBlessingToObjList[blessing].push_back(id);
    }
}

// As people sort names: signs before digits before letters, capitals beside small letters.
static bool SortsBefore(std::string_view a, std::string_view b)
{
    // The group outweighs the character: '_' gives 95, '7' gives 256 + 55 = 311, and both 'B' and
    // 'b' give 512 + 98 = 610. Bytes above 127, as in UTF-8 text, count as letters and come after
    // 'z'. The cast to uint8_t keeps them from turning negative where char is signed.
    auto weight = [](char c)
    {
        bool capital = c >= 'A' && c <= 'Z', letter = capital || (c >= 'a' && c <= 'z');
        int group = letter || (c & 0x80) ? 512 : c >= '0' && c <= '9' ? 256 : 0;
        return group + int(uint8_t(capital ? c - 'A' + 'a' : c));
    };
    return std::lexicographical_compare(
        a.begin(), a.end(), b.begin(), b.end(), [&](char x, char y) { return weight(x) < weight(y); });
}

void DataObjectManager::SortBlessings()
{
    for (auto& [blessing, ids] : objBlessingToObjList)
    {
        // Tech levels are fetched once for each id up front, since getObjectData clones an object
        // and the comparison runs many times.
        std::map<uint32_t, TechLevel> levels;
        for (uint32_t id : ids)
            if (Copy data = getObjectData(id))
                levels[id] = data->techLevel();
        std::vector<uint32_t> sorted = ids;
        // Orders by tech level, then by name. Names that differ only in capitals compare equal,
        // and the stable sort leaves them in the order they were entered.
        std::stable_sort(sorted.begin(), sorted.end(),
            [&](uint32_t a, uint32_t b)
            {
                return levels[a] != levels[b] ? levels[a] < levels[b]
                                              : SortsBefore(StringManager::GetString(a), StringManager::GetString(b));
            });
        objBlessingToObjList[blessing] = std::move(sorted);
    }
}

// What an empty hand or place holds, for those who want a thing there.
void DataObjectManager::RegisterNothing()
{
    // This object skips Register and RegisterStates, so it has no entries for categories, shown
    // states or blessings. Being entered last, it also replaces a loaded definition of the same
    // name.
    auto state = std::make_unique<Data::GenericObjectState>();
    state->name = state->showState = "nothing";
    state->sharedParams.unit_volume = state->sharedParams.unit_weight = 1;
    state->sharedParams.max_count_in_stack = 1;
    state->sharedParams.isRemovableFromBody = true;

    auto definition = std::make_shared<Data::ObjectDataOf<Data::GenericObject>>();
    definition->layer = "object";
    definition->name = "nothing";
    std::vector<std::unique_ptr<Data::ObjectState>> states;
    states.push_back(std::move(state));
    // The states must be in place before Initialize below, which goes straight to the first one.
    definition->SetStates(std::move(states));

    auto nothing = std::make_shared<Data::GenericObject>();
    nothing->Initialize(definition);
    objectClasses["nothing"] = nothing;
}

// --- Questions

const std::unordered_map<uint32_t, std::shared_ptr<Data::Category>>* DataObjectManager::categoryMembers() const
{
    // The pointer is null once the temporary data is cleared, and one obtained earlier must not be
    // used after that.
    return ownCategoryMembers ? &*ownCategoryMembers : nullptr;
}

std::vector<const DataObject*> DataObjectManager::allObjects() const
{
    std::vector<const DataObject*> objects;
    for (auto& [name, prototype] : objectClasses)
        objects.push_back(prototype.get());
    return objects;
}

// Ignores the state part, so "torch.lit" finds the prototype of "torch" whether or not it has such
// a state. Check the state separately, as hasObjectData does.
const DataObject* DataObjectManager::Prototype(std::string_view fullName) const
{
    auto* found = objectClasses.Find(ObjectPart(fullName));
    return found ? found->get() : nullptr;
}

bool DataObjectManager::hasObjectData(std::string_view typeName) const
{
    const DataObject* prototype = Prototype(typeName);
    return prototype && (StatePart(typeName).empty() || prototype->HasState(typeName));
}

DataObjectManager::Copy DataObjectManager::getObjectData(std::string_view typeName) const
{
    // The keys are object names without a state, so a full name such as "torch.lit" finds nothing
    // here; GetObjectDataByName splits it first.
    if (auto* found = objectClasses.Find(typeName))
        return (*found)->Clone();
    Log::Warning("Missing ObjectData for type {}", typeName);
    return nullptr;
}

DataObjectManager::Copy DataObjectManager::getObjectData(uint32_t fullnameId) const
{
    const std::string& name = StringManager::GetString(fullnameId);
    // An id with empty text gives null quietly, without the warning that a missing object causes.
    return name.empty() ? nullptr : GetObjectDataByName(name);
}

DataObjectManager::Copy DataObjectManager::GetObjectDataByName(std::string_view fullName) const
{
    Copy copy = getObjectData(ObjectPart(fullName));
    // An unknown state doesn't make the result null: SetState ignores it and the copy keeps the
    // state it was cloned with.
    if (std::string_view state = StatePart(fullName); copy && !state.empty())
        copy->SetState(state);
    return copy;
}

bool DataObjectManager::checkIdType(uint32_t fullnameId, std::string_view type) const
{
    const DataObject* prototype = Prototype(StringManager::GetString(fullnameId));
    return prototype && prototype->ownData->kind() == type;
}

bool DataObjectManager::isNothing(uint32_t fullNameId) { return StringManager::GetString(fullNameId) == "nothing"; }

// With "tool$2", the category "tool" is searched for the best known member from rank 2 up. A name
// without a rank, or with a category that isn't in the table, is looked up as an ordinary object.
DataObjectManager::Copy DataObjectManager::resolveResourceId(uint32_t resourceId, const IKnowledge& service) const
{
    const std::string& text = StringManager::GetString(resourceId);
    auto [name, rank] = ParseUtils::GetNameAndRank(text);
    auto* category = rank == ParseUtils::noRank ? nullptr : categoriesByName.Find(name);
    return getObjectData(
        category ? Data::Actions::Utils::GetOneOfHighestKnownId(rank, **category, service) : resourceId);
}

bool DataObjectManager::NeedsHolder(uint32_t heldItem) const
{
    Copy data = getObjectData(heldItem);
    auto* holdable = dynamic_cast<IHoldableData*>(data.get());
    // An id without data needs no holder, but an existing object that lacks the holdable interface
    // does.
    return data && !(holdable && holdable->isHoldable());
}

std::vector<uint32_t> DataObjectManager::GetPossibleHolders(uint32_t heldItem) const
{
    std::vector<uint32_t> holders;
    if (Copy item = getObjectData(heldItem))
        for (auto& [name, prototype] : objectClasses)
            if (auto* holder = dynamic_cast<const Data::GenericHolder*>(prototype.get());
                holder && holder->canHold(*item))
                holders.push_back(StringManager::StringId(holder->fullname()));
    return holders;
}

bool DataObjectManager::IsContainer(uint32_t item) const
{
    // Searches with the whole string, so an id whose name includes a state finds no key and gives
    // false.
    auto* found = objectClasses.Find(StringManager::GetString(item));
    return found && dynamic_cast<const IContainerData*>(found->get());
}

std::vector<uint32_t> DataObjectManager::GetPossibleContainers(uint32_t item, bool AcceptNotHoldableContainers) const
{
    std::vector<uint32_t> containers;
    if (Copy data = getObjectData(item))
        for (auto& [name, prototype] : objectClasses)
            if (auto* container = dynamic_cast<const IContainerData*>(prototype.get());
                container && container->canHold(*data) && (AcceptNotHoldableContainers || container->isHoldable()))
                containers.push_back(StringManager::StringId(container->fullname()));
    return containers;
}

bool DataObjectManager::IsFluid(std::string_view fullName) const
{
    // An unknown name gives a null prototype, and dynamic_cast of null is null, so the answer is
    // false.
    return dynamic_cast<const Data::GenericFluid*>(Prototype(fullName)) != nullptr;
}

std::string DataObjectManager::FormatAmount(std::string_view fullName, int amount, bool hide_1) const
{
    bool fluid = IsFluid(fullName);
    auto [name, rank] = ParseUtils::GetNameAndRank(fullName);
    // A name that isn't a fluid itself may be a category; its first member at or above the rank
    // then decides for all of them.
    if (auto* category = fluid ? nullptr : categoriesByName.Find(name))
    {
        std::vector<uint32_t> members = (*category)->ItemsAtOrAbove(rank);
        fluid = !members.empty() && IsFluid(StringManager::GetString(members.front()));
    }
    // Fluid amounts are in hundredths, so 150 becomes "1.5". hide_1 has no effect on them; for
    // other things it also blanks zero and negative amounts.
    if (fluid)
        return FormatNumber(amount / 100.0, "0.0#");
    return hide_1 && amount <= 1 ? "" : std::to_string(amount);
}

const std::vector<uint32_t>* DataObjectManager::FindObjectsWithBlessing(std::string_view blessing) const
{
    // Points into the catalogue's own table, or is null for a blessing that no state gives. Don't
    // keep it across another Initialize, which rewrites the lists.
    return objBlessingToObjList.Find(blessing);
}

bool DataObjectManager::TryMapFullNameIdToShowStateNameId(uint32_t nameId, uint32_t& mappedId) const
{
    auto found = showNameMap.find(nameId);
    // mappedId is left untouched on failure; ToStateNameId relies on this to fall back to the id
    // it was given.
    if (found == showNameMap.end())
        return false;
    mappedId = found->second;
    return true;
}

uint32_t Data::Utils::ToStateNameId(uint32_t nameId)
{
    uint32_t mapped = nameId;
    // Id 0 skips the catalogue altogether and comes back as 0.
    if (DataObjectManager* catalogue = nameId ? DataObjectManager::CurrentOrNone() : nullptr)
        catalogue->TryMapFullNameIdToShowStateNameId(nameId, mapped);
    return mapped;
}
