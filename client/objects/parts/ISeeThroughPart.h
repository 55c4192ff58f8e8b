#pragma once

#include "client/contracts/ESeeThroughMode.h"
#include "client/contracts/TilePosition.h"

// A part of a template that can be cut away.
struct ISeeThroughPart
{
    virtual ~ISeeThroughPart() = default;

    virtual void SetMode(ESeeThroughMode mode) = 0;
    virtual void SetViewingCenterPos(TilePosition tile) = 0;
};
