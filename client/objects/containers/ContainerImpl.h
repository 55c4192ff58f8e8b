#pragma once

#include "client/contracts/ToInt.h"
#include "client/core/definitions/IContainer.h"
#include "client/core/definitions/IContainerData.h"
#include "engine/base/Living.h"

class InstancedObject;
class VolumeVisualMaskController;

// What lies in a container and how it is shown there. There is one class for single things and one for liquids and
// grain; the view of the container has one at a time.
class ContainerImpl
{
public:
    using Contents = std::vector<Data::IContainable*>; // entries may be none

    ContainerImpl(const IContainerData& dataObject, InstancedObject& mainObject);
    virtual ~ContainerImpl() = default;
    ContainerImpl(const ContainerImpl&) = delete;

    struct Sum
    {
        int64_t volume = 0, weight = 0;
    };
    virtual bool empty() const = 0;
    virtual int count() const = 0;
    virtual bool full() const = 0;
    virtual Data::ContentType CurrentContentType() const = 0;
    virtual Sum SumContents() const = 0;
    virtual Data::IContainable* FirstItem(bool holdable) const = 0;
    virtual Contents items() const = 0;
    virtual Contents contained_items() const = 0;
    virtual void Clear() = 0; // lets go of everything; nothing is recycled
    virtual void RemoveChild(InstancedObject& child) = 0;
    virtual void SetContents(const Contents& contents, const std::string& rowSorting) = 0;
    virtual bool CanTransferTo(const Data::IContainer& target) const { return false; }

    int currentVolumeCapacity() const { return ToInt(dataObject.volumeCapacity() - SumContents().volume); }
    int weight() const { return ToInt(dataObject.weight() + SumContents().weight); } // with the contents
    bool CanHold(const Data::IContainable& thing) const;

protected:
    const IContainerData& dataObject;
    InstancedObject& mainObject;
    engine::Ref<VolumeVisualMaskController> maskController;
};

// The view behind a thing, and the other way round.
InstancedObject* ViewOf(Data::IContainable* thing);
Data::IContainable* ContainableOf(const engine::SceneObject& object);
