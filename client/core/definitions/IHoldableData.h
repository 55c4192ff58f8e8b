#pragma once

#include "client/core/definitions/HoldMode.h"
#include "engine/base/Standard.h"

// What can be carried in the hands.
struct IHoldableData
{
    virtual ~IHoldableData() = default;

    virtual bool isHoldable() const = 0;
    virtual const std::vector<std::string>& allowed_holding_playables() const = 0; // empty: anyone
    virtual Data::HoldMode getHoldMode() const = 0;
};
