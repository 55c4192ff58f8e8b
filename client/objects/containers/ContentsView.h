/*
 * Lets a view act as a container by taking the fixed limits from its definition and everything
 * about the present load from a strategy object held in CurrentContents. Until the first known
 * thing arrives there is no strategy, and the queries answer as for an empty container.
 * SetContents, Clear and OnRemoveChild change the load and then raise holdingChangeEvent, so
 * listeners read the new state.
 */
#pragma once

#include "client/objects/Containable.h"
#include "client/objects/containers/ContainerImpl.h"

// The changing contents of a view, whatever they are. It has no strategy before the first contents arrive.
class CurrentContents
{
public:
    // Replaces the whole contents rather than adding to them. The strategy keeps references to
    // data and owner, so both must outlive it.
    void Set(const ContainerImpl::Contents& contents, const IContainerData& data, InstancedObject& owner,
        const std::string& rowSorting);
    // Needs a strategy to be there, since it is used without a test; ContentsView::Clear makes
    // sure of that.
    void Recycle(InstancedObject& owner); // gives all of it back
    void Drop() { impl.reset(); }

    ContainerImpl* get() const { return impl.get(); }

private:
    std::unique_ptr<ContainerImpl> impl;
};

// Makes a view a container, as its definition says: a basket, or an animal that carries things.
template <typename Kind>
class ContentsView : public Containable<InstancedDataObject<Kind>>, public virtual Data::IContainer
{
public:
    using ContentType = Data::ContentType;
    using IContainable = Data::IContainable;

    std::string rowSorting; // of the template, see ItemContainer

    // Shows these things in the container. Entries may be none: their objects aren't known here.
    void SetContents(const ContainerImpl::Contents& contents)
    {
        current.Set(contents, rules(), *this, rowSorting);
        this->holdingChangeEvent(*this);
    }
    void Clear() override
    {
        // With no strategy there is nothing to give back, and no event is raised either.
        if (!current.get())
            return;
        current.Recycle(*this);
        this->holdingChangeEvent(*this);
    }
    ContainerImpl* currentContainer() const { return current.get(); }

    // With a strategy the result is the container's own weight plus its contents: a basket of 2
    // holding things of 3 and 4 weighs 9.
    int weight() const override { return impl() ? impl()->weight() : this->data->weight(); }
    ContentType contentType() const override { return ContentType::Item; }

    bool SupportsContentType(ContentType type) const override { return rules().SupportsContentType(type); }
    bool SupportsContentObject(const IContainable& item) const override { return rules().SupportsContentObject(item); }
    bool SupportsContentObject(const Data::DataObject& item) const override
    {
        return rules().SupportsContentObject(item);
    }
    int volumeCapacity() const override { return rules().volumeCapacity(); }
    int weightCapacity() const override { return rules().weightCapacity(); }
    int slotVolumeCapacity() const override { return rules().slotVolumeCapacity(); }
    bool allowWithdraw() const override { return rules().allowWithdraw(); }
    bool allowDeposit() const override { return rules().allowDeposit(); }
    bool allowSwapClothes() const override { return rules().allowSwapClothes(); }

    ContentType CurrentContentType() const override
    {
        return impl() ? impl()->CurrentContentType() : ContentType::Empty;
    }
    // Rests on the order of the enum: Liquid and Grain must stay above Item, and Empty must not.
    bool CurrentContentIsVolume() const override { return CurrentContentType() > ContentType::Item; }
    int currentVolumeCapacity() const override { return impl() ? impl()->currentVolumeCapacity() : volumeCapacity(); }
    bool empty() const override { return !impl() || impl()->empty(); }
    bool full() const override { return impl() && impl()->full(); }
    int count() const override { return impl() ? impl()->count() : 0; }
    std::vector<IContainable*> items() const override { return impl() ? impl()->items() : ContainerImpl::Contents(); }
    std::vector<IContainable*> contained_items() const override
    {
        return impl() ? impl()->contained_items() : ContainerImpl::Contents();
    }
    IContainable* FirstItem(bool holdable) const override { return impl() ? impl()->FirstItem(holdable) : nullptr; }
    bool CanTransferTo(const Data::IContainer& target) const override
    {
        return impl() && impl()->CanTransferTo(target);
    }
    bool CanHold(const IContainable& thing) const override
    {
        if (impl())
            return impl()->CanHold(thing);
        // Before any strategy exists, a thing is measured against the bare limits, as if the
        // container were empty. Slot and total volume are both tested, so a slot limit of 5
        // refuses a thing of 6 even when the total is 20. The item count isn't looked at here.
        return allowDeposit() && SupportsContentType(thing.contentType()) && thing.containable() &&
               thing.volume() <= slotVolumeCapacity() && thing.volume() <= volumeCapacity() &&
               thing.weight() <= weightCapacity() && SupportsContentObject(thing);
    }

    void OnRemoveChild(InstancedObject& child) override
    {
        // The strategy lets go of the child first, so that listeners of the event no longer find
        // it inside. The event is raised even when there is no strategy.
        if (impl())
            impl()->RemoveChild(child);
        this->holdingChangeEvent(*this);
    }

protected:
    void OnResetInstance() override
    {
        Containable<InstancedDataObject<Kind>>::OnResetInstance();
        // Clear has to come before Drop, because it needs the strategy to list what is to be
        // recycled. After Drop the view is back in its first state and can take up either kind of
        // contents.
        Clear();
        current.Drop();
    }

private:
    const IContainerData& rules() const { return this->dataObject(); }
    ContainerImpl* impl() const { return current.get(); }

    CurrentContents current;
};
