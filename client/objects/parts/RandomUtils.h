#pragma once

#include "client/contracts/TilePosition.h"

// Values that look random but hang on the tile alone, so that every player sees the same meadow on every day.
struct RandomUtils
{
    // From 0 up to 1. Another offset gives another sequence for the same tiles.
    static float uniformRand(int x, int y, float offset);

    static engine::Vector2 randOffsetInTile(int x, int y); // 0.4 long, in one of seven directions
    static int calculateIndex(int value, int size);        // of the block that the value lies in
    static float getOff(int k);
};
