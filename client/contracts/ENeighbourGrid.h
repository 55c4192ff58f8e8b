/*
 * Gives each of the eight neighbours its own bit of one byte, so that sets are joined with | and
 * tested with Has.
 */
#pragma once

#include "engine/base/Standard.h"

// The neighbours of a tile, as flags. The combinations are of the four sides only.
enum class ENeighbourGrid : uint8_t
{
    None = 0,
    North = 1,
    South = 2,
    West = 4,
    East = 8,
    NorthWest = 16,
    NorthEast = 32,
    SouthWest = 64,
    SouthEast = 128,

    All = North | South | West | East,
    Side = West | East,
    Pole = North | South,
    NorthAndEast = North | East,
    NorthAndWest = North | West,
    SouthAndEast = South | East,
    SouthAndWest = South | West,
    // 15 without 1 is 14: South, West and East.
    AllButNorth = All & ~North,
    AllButSouth = All & ~South,
    AllButEast = All & ~East,
    AllButWest = All & ~West,
};

constexpr ENeighbourGrid operator|(ENeighbourGrid a, ENeighbourGrid b)
{
    return ENeighbourGrid(uint8_t(a) | uint8_t(b));
}
// One shared bit is enough: Has(NorthAndEast, Side) is 9 & 12 = 8, so true.
constexpr bool Has(ENeighbourGrid flags, ENeighbourGrid flag) { return (uint8_t(flags) & uint8_t(flag)) != 0; }
