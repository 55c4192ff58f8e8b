#pragma once

#include "client/core/definitions/WearMode.h"

// What can be worn.
struct IWearableData
{
    virtual ~IWearableData() = default;

    virtual bool wearable() const = 0;
    virtual Data::WearMode wearMode() const = 0;
    virtual int warmth() const = 0; // negative: cools
    virtual int protection() const = 0;
};
