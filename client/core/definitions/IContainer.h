#pragma once

#include "client/core/definitions/IContainable.h"

namespace Data
{

class DataObject;

// A thing that holds others. A container in a container counts with all that is in it.
struct IContainer
{
    virtual ~IContainer() = default;

    virtual bool SupportsContentType(ContentType contentType) const = 0;
    virtual bool SupportsContentObject(const IContainable& item) const = 0;
    virtual bool SupportsContentObject(const DataObject& data) const = 0;
    virtual ContentType CurrentContentType() const = 0;
    virtual bool CurrentContentIsVolume() const = 0; // a liquid or grain
    virtual int volumeCapacity() const = 0;
    virtual int currentVolumeCapacity() const = 0;
    virtual int weightCapacity() const = 0;
    virtual int slotVolumeCapacity() const = 0; // the largest single thing that fits
    virtual bool empty() const = 0;
    virtual bool full() const = 0;
    virtual int count() const = 0;
    virtual bool allowWithdraw() const = 0;
    virtual bool allowDeposit() const = 0;
    virtual bool allowSwapClothes() const = 0;

    virtual bool CanHold(const IContainable& thing) const = 0;
    virtual bool CanTransferTo(const IContainer& target) const = 0;
    virtual IContainable* FirstItem(bool holdable) const = 0;
    virtual std::vector<IContainable*> items() const = 0;           // also what lies in contained containers
    virtual std::vector<IContainable*> contained_items() const = 0; // only what lies directly in this one
    virtual void Clear() = 0;
};

} // namespace Data
