/*
 * A stateless interface through which a view tells whether and how it can be worn, what warmth,
 * protection and durability it has, and which selectable object goes with it.
 */
#pragma once

#include "client/core/definitions/WearMode.h"

struct ISelectableObject;

namespace Data
{

// The view of something that may be worn.
struct IWearable
{
    virtual ~IWearable() = default;

    virtual bool wearable() const = 0;
    virtual WearMode wearMode() const = 0;
    virtual bool isRemovableFromBody() const = 0;
    virtual ISelectableObject* selectableObject() = 0;
    virtual int warmth() const = 0;
    virtual int protection() const = 0;
    virtual int GetMaxDurability() const = 0;
    virtual int GetDurability() const = 0;
};

} // namespace Data
