/*
 * Keeps the held thing as a scene child of a marked place inside the view, and takes weight,
 * volume and recycling from there.
 */
#include "client/objects/things/GenericHolderController.h"

#include "client/contracts/ToInt.h"
#include "client/map/WorldMap.h"
#include "client/objects/Placing.h"
#include "client/objects/containers/ContainerItemController.h"
#include "client/objects/registry/ObjectManager.h"

void GenericHolderController::OnCreate()
{
    // Without a marker there is no place for content, and the holder counts as empty.
    if (auto* marker = object().GetInChildren<ContainerItemController>(engine::Inactive::Include))
        contentHolder = &marker->object();
}

IObject* GenericHolderController::HeldItem() const
{
    return empty() ? nullptr : contentHolder->children().front()->Get<IObject>();
}

void GenericHolderController::SetHeldItem(IObject* content)
{
    if (!content)
        return;
    // Taken off the map first, so that it doesn't stay on its tile while it is held.
    if (worldMap())
        worldMap()->RemoveObject(*content);
    auto* view = dynamic_cast<InstancedObject*>(content);
    if (view && contentHolder)
    {
        // What already hangs here isn't attached again.
        if (view->object().parent() == contentHolder.get())
            return;
        AttachTo(view->object(), *contentHolder);
        view->visualisationMode(VisualisationMode::CONTAINER);
        view->SetSortingOverride(0);
    }
    content->parent(this);
}

int GenericHolderController::weight() const
{
    // Added in 64 bits, as two large values such as 2000000000 and 500000000 exceed an int.
    return ToInt(int64_t(Selectable::weight()) + (HeldThing() ? HeldThing()->weight() : 0));
}
int GenericHolderController::volume() const
{
    return ToInt(int64_t(Selectable::volume()) + (HeldThing() ? HeldThing()->volume() : 0));
}

void GenericHolderController::OnResetInstance()
{
    Selectable::OnResetInstance();
    // The held view goes back with its holder, or it would stay below the reset one.
    if (auto* held = dynamic_cast<InstancedObject*>(HeldItem()))
        ObjectManager::Recycle(*held);
}
