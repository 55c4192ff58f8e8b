#pragma once

#include "client/contracts/ContentType.h"
#include "engine/base/Standard.h"

namespace Data
{
class DataObject;
struct IContainable;
} // namespace Data

// What other things can be put into. It knows what fits in principle, not what lies in it now.
struct IContainerData
{
    virtual ~IContainerData() = default;

    // Whether the thing would fit if the container were empty.
    virtual bool canHold(const Data::DataObject& item) const = 0;
    virtual bool SupportsContentType(Data::ContentType contentType) const = 0;
    virtual bool SupportsAnyValidContentType() const = 0;
    // Whether the two name no one but each other; size and weight don't count.
    virtual bool SupportsContentObject(const Data::IContainable& item) const = 0;
    virtual bool SupportsContentObject(const Data::DataObject& dataObject) const = 0;
    virtual const std::vector<std::string>& AllowedContentObjects() const = 0; // names or categories; empty: any

    virtual bool organizer() const = 0;
    virtual bool allowWithdraw() const = 0;
    virtual bool allowDeposit() const = 0;
    virtual bool allowSwapClothes() const = 0;
    virtual int itemCapacity() const = 0;
    virtual int volumeCapacity() const = 0;
    virtual int weightCapacity() const = 0;
    virtual int slotVolumeCapacity() const = 0; // the largest single thing that fits

    virtual const std::string& fullname() const = 0;
    virtual int weight() const = 0;
    virtual bool isHoldable() const = 0;
};
