#pragma once

#include "client/contracts/SelectionTarget.h"

// An element of the interface that stands for something in the world: who points at it means that.
struct INameOfThing
{
    virtual ~INameOfThing() = default;
    virtual const SelectionTarget& thing() const = 0;
};
