/*
 * Builds objects straight from definitions, without a scene, and lets them answer as the game's
 * views would. Making one by name copies the definition out of the catalogue, picks a class by the
 * interfaces that the copy implements, then sets a stack's count or a fluid's volume and puts
 * content into a container by making that the same way. The classes here keep few facts of their
 * own: counts, volume and rules are read from the copy that the object owns. A container owns its
 * contents, and these point back to it as their parent.
 */
#include "tools/world/PlainObject.h"

#include "client/core/definitions/DataObjectManager.h"
#include "client/core/definitions/GenericFluid.h"
#include "client/core/definitions/IContainerData.h"
#include "client/core/definitions/IHoldableData.h"

// A definition that doesn't implement IHoldableData counts as not holdable, the same as one that
// says no. holdableBySelfPlayer gives this answer too.
bool PlainObject::holdable() const
{
    auto* holdableData = dynamic_cast<IHoldableData*>(data.get());
    return holdableData && holdableData->isHoldable();
}

namespace
{

// A stack whose counts live in its definition. SetCurrCount writes there, so two stacks must not
// share one definition.
class PlainThing final : public PlainObject, public ICountable
{
public:
    // The cast goes through the base's data, which is filled by then, as the parameter has already
    // been moved away. It throws std::bad_cast for a definition that can't be stacked; Make asks
    // before it comes here.
    explicit PlainThing(std::unique_ptr<Data::DataObject> thing)
        : PlainObject(std::move(thing)), counts(dynamic_cast<IStackableData&>(*data))
    {
    }
    int GetCurrStackCount() const override { return counts.GetCurrStackCount(); }
    int GetCurrSourceCount() const override { return counts.GetCurrSourceCount(); }
    void SetCurrCount(int source, int stack) override { counts.SetCurrCount(source, stack); }
    bool IsStackable() const override { return counts.IsStackable(); }
    int GetMaxStackCount() const override { return counts.GetMaxStackCount(); }
    int GetMaxSourceCount() const override { return counts.GetMaxSourceCount(); }

private:
    // Points into the object that data owns. data is a const pointer, so the reference stays good
    // for the whole life of the thing.
    IStackableData& counts;
};

class PlainFluid final : public PlainObject, public IFluidView
{
public:
    using PlainObject::PlainObject;
    // This one override answers for both bases, whether the caller holds a PlainObject or an
    // IFluidView.
    int volume() const override { return data->volume(); }
};

class PlainContainer final : public PlainObject, public Data::IContainer
{
public:
    explicit PlainContainer(std::unique_ptr<Data::DataObject> container)
        : PlainObject(std::move(container)), rules(dynamic_cast<IContainerData&>(*data))
    {
    }
    // Takes ownership without asking CanHold, so it is up to the caller what goes in. The parent
    // is a bare pointer to this container, which must therefore stay where it is while it holds
    // something.
    void Put(std::unique_ptr<PlainObject> thing)
    {
        thing->parent(this);
        contents.push_back(std::move(thing));
    }

    bool SupportsContentType(Data::ContentType type) const override { return rules.SupportsContentType(type); }
    bool SupportsContentObject(const IContainable& item) const override { return rules.SupportsContentObject(item); }
    bool SupportsContentObject(const Data::DataObject& item) const override
    {
        return rules.SupportsContentObject(item);
    }
    Data::ContentType CurrentContentType() const override
    {
        // The first thing speaks for the whole content.
        return contents.empty() ? Data::ContentType::Empty : contents.front()->contentType();
    }
    // This rests on the order of the enumerators: kinds that come after Item count as volume.
    // Moving one within ContentType changes the answer.
    bool CurrentContentIsVolume() const override { return CurrentContentType() > Data::ContentType::Item; }
    int volumeCapacity() const override { return rules.volumeCapacity(); }
    int currentVolumeCapacity() const override { return rules.volumeCapacity(); }
    int weightCapacity() const override { return rules.weightCapacity(); }
    int slotVolumeCapacity() const override { return rules.slotVolumeCapacity(); }
    bool empty() const override { return contents.empty(); }
    // Counts things, not pieces: a stack of three takes one place.
    bool full() const override { return count() >= rules.itemCapacity(); }
    int count() const override { return int(contents.size()); }
    bool allowWithdraw() const override { return rules.allowWithdraw(); }
    bool allowDeposit() const override { return rules.allowDeposit(); }
    bool allowSwapClothes() const override { return rules.allowSwapClothes(); }
    bool CanHold(const IContainable& thing) const override { return !full() && rules.SupportsContentObject(thing); }
    bool CanTransferTo(const IContainer&) const override { return false; }
    IContainable* FirstItem(bool) const override { return contents.empty() ? nullptr : contents.front().get(); }
    std::vector<IContainable*> items() const override { return contained_items(); }
    std::vector<IContainable*> contained_items() const override
    {
        std::vector<IContainable*> items;
        for (auto& thing : contents)
            items.push_back(thing.get());
        return items;
    }
    // Destroys the contents, so pointers handed out by items() or FirstItem() are dead afterwards.
    void Clear() override { contents.clear(); }

private:
    IContainerData& rules;
    std::vector<std::unique_ptr<PlainObject>> contents;
};

} // namespace

// The order decides for a definition with several of these interfaces: one that is both container
// and stackable becomes a container and offers no ICountable. The tests also guard the reference
// casts in the constructors.
std::unique_ptr<PlainObject> PlainObject::Make(std::unique_ptr<Data::DataObject> data)
{
    if (dynamic_cast<IContainerData*>(data.get()))
        return std::make_unique<PlainContainer>(std::move(data));
    if (dynamic_cast<Data::GenericFluid*>(data.get()))
        return std::make_unique<PlainFluid>(std::move(data));
    if (dynamic_cast<IStackableData*>(data.get()))
        return std::make_unique<PlainThing>(std::move(data));
    return std::make_unique<PlainObject>(std::move(data));
}

std::unique_ptr<PlainObject> PlainObject::Make(std::string_view name)
{
    // A missing mark is put at the end of its range. "stick*3" gives star 5 and colon 7.
    // "shell:stick*3" gives 5 for both, because the star at 11 belongs to the content and must not
    // count for the shell.
    size_t colon = std::min(name.find(':'), name.size()), star = std::min(name.find('*'), colon);
    const DataObjectManager& catalogue = *DataObjectManager::CurrentOrNone();
    std::string_view fullName = name.substr(0, star);
    if (!catalogue.hasObjectData(fullName))
        throw std::invalid_argument(fmt::format("there is no object '{}'", fullName));

    // The copy's copy has the counts of its state, not those of the first one.
    auto object = Make(catalogue.GetObjectDataByName(fullName)->Clone());
    // star < colon means that a count was written. For "stick*3" the text between them starts at
    // 6, is one character long and reads "3".
    if (auto* stack = dynamic_cast<ICountable*>(object.get()); stack && star < colon)
        stack->SetCurrCount(0, Data::ParseUtils::GetInt(name.substr(star + 1, colon - star - 1), 1));
    if (auto* fluid = dynamic_cast<Data::GenericFluid*>(object->data.get()))
        fluid->SetVolume(100);
    // The text behind the first colon is a full name again, so "shell:stick*3" puts a stack of
    // three into the shell, and further colons nest deeper. If the inner name is unknown, the
    // exception passes through and the half-made object is freed.
    if (auto* container = dynamic_cast<PlainContainer*>(object.get()); container && colon < name.size())
        container->Put(Make(name.substr(colon + 1)));
    return object;
}
