/*
 * Swaps the contents of a container and picks the strategy that shows them, judging by the first
 * known thing. Set takes the things off the map, empties the old strategy, chooses one and hands
 * over the list; Recycle empties the strategy and returns the views to ObjectManager.
 */
#include "client/map/WorldMap.h"
#include "client/objects/containers/ContentsView.h"
#include "client/objects/containers/FluidContainer.h"
#include "client/objects/containers/ItemContainer.h"
#include "client/objects/registry/ObjectManager.h"

using Data::ContentType;
using Data::IContainable;

void CurrentContents::Set(const ContainerImpl::Contents& contents, const IContainerData& data, InstancedObject& owner,
    const std::string& rowSorting)
{
    for (IContainable* item : contents)
        if (InstancedObject* view = ViewOf(item); view && view->parent() != &owner && owner.worldMap())
            owner.worldMap()->RemoveObject(*view);
    // The old strategy must let go before it is replaced, as its successor counts the children of
    // the places it finds in the template.
    if (impl)
        impl->Clear();

    // Views that aren't known yet say nothing about the kind of the contents.
    auto first = std::ranges::find_if(contents, [](IContainable* item) { return item != nullptr; });
    if (first != contents.end())
    {
        ContentType type = (*first)->contentType();
        // A fluid strategy is made anew each time because its type is fixed at construction; one
        // for items is reused.
        if (type == ContentType::Liquid || type == ContentType::Grain)
            impl = std::make_unique<FluidContainer>(data, type, owner);
        else if (!dynamic_cast<ItemContainer*>(impl.get()))
            impl = std::make_unique<ItemContainer>(data, owner);
    }
    if (impl)
        impl->SetContents(contents, rowSorting);
}

void CurrentContents::Recycle(InstancedObject& owner)
{
    // The list is taken before Clear, which leaves the strategy with nothing to list.
    ContainerImpl::Contents contents = impl->contained_items();
    impl->Clear();
    for (IContainable* item : contents)
        ObjectManager::Recycle(*ViewOf(item));
}
