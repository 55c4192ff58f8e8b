/*
 * Shares what both kinds of contents need: it finds the mask in the template, switches its object
 * on, and decides whether one more thing fits. Limits come from the container's data, while the
 * present load comes from the derived class through FirstItem, SumContents and count.
 */
#include "client/objects/containers/ContainerImpl.h"

#include "client/objects/InstancedObject.h"
#include "client/objects/containers/VolumeVisualMaskController.h"

ContainerImpl::ContainerImpl(const IContainerData& dataObject, InstancedObject& mainObject)
    : dataObject(dataObject),
      mainObject(mainObject),
      maskController(mainObject.object().GetInChildren<VolumeVisualMaskController>(engine::Inactive::Include))
{
    if (maskController)
        maskController->object().active(true);
}

bool ContainerImpl::CanHold(const Data::IContainable& thing) const
{
    if (!dataObject.allowDeposit() || !dataObject.SupportsContentType(thing.contentType()) || !thing.containable() ||
        thing.volume() > dataObject.slotVolumeCapacity() || !dataObject.SupportsContentObject(thing))
        return false;
    // Only the first thing is compared, which is enough while a container keeps to one content
    // type.
    if (Data::IContainable* first = FirstItem(false); first && first->contentType() != thing.contentType())
        return false;
    // Reaching a volume or weight limit exactly still fits: 7 of 10 takes another 3, but not 4.
    Sum sum = SumContents();
    return sum.volume + thing.volume() <= dataObject.volumeCapacity() &&
           sum.weight + thing.weight() <= dataObject.weightCapacity() && count() < dataObject.itemCapacity();
}

InstancedObject* ViewOf(Data::IContainable* thing) { return dynamic_cast<InstancedObject*>(thing); }
Data::IContainable* ContainableOf(const engine::SceneObject& object) { return object.Get<Data::IContainable>(); }
