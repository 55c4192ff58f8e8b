#pragma once

#include "engine/base/Standard.h"

struct IObject;
struct ITraveller;

namespace Data
{

// Something that characters ride on: an animal, perhaps with a cart.
struct IRidable
{
    virtual ~IRidable() = default;

    virtual bool ridable() const = 0;
    virtual int numRidingSlots() const = 0;
    virtual ITraveller& trav() = 0;
    virtual const std::vector<IObject*>& riders() const = 0; // the driver first; entries may be none
    virtual bool hasEmptyRidingSlot() const = 0;
    virtual bool hideRidersBacklegs() const = 0;
};

} // namespace Data
