#pragma once

#include "client/contracts/TilePosition.h"

// Which walls are cut away so that one sees what is behind them.
enum class ESeeThroughMode
{
    none,
    all,
    automatic, // those that hide something near the own character
};

// A part of a template that can be cut away.
struct ISeeThroughPart
{
    virtual ~ISeeThroughPart() = default;

    virtual void SetMode(ESeeThroughMode mode) = 0;
    virtual void SetViewingCenterPos(TilePosition tile) = 0;
};
