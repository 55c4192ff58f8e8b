#pragma once

#include "client/contracts/TilePosition.h"

// Leads the own character a few tiles ahead, again and again while a key or the stick says where. The same way isn't
// told to the server twice.
class ShortWay
{
public:
    void Begin() { goal = none; }
    bool Go(TilePosition offset);       // false when there is no way, or nobody to walk
    void LastStep(TilePosition offset); // so that it stops on the next tile, not up to three tiles on

private:
    static constexpr TilePosition none{1 << 30, 1 << 30};
    TilePosition goal = none;
};
