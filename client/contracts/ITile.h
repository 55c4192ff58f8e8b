#pragma once

#include "client/contracts/TilePosition.h"

// A bare tile of the map as the target of a command.
struct ITile
{
    virtual ~ITile() = default;
    virtual TilePosition gridPosition() const = 0;
};
