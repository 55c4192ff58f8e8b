#pragma once

#include "engine/base/Standard.h"

namespace Map
{

// The kinds of ground, numbered as on the wire. A name says where it belongs: savanna_dry_grassy is a savanna_dry,
// and that is a savanna. See BiomeUtils.
enum class BiomeId : int8_t
{
    unknown = 0,
    empty = 1,
    savanna = 2,
    jungle = 6,
    ocean = 7,
    lake = 8,
    river = 9,
    gateroom = 10,
    desert = 11,
    rockyland = 12,
    pineforest = 13,
    offshorerock = 14,
    snow = 15,
    savanna_dry = 21,
    savanna_wet = 22,
    ocean_deep = 23,
    ocean_shallow = 24,
    ocean_shore = 25,
    ocean_shore_dry = 26,
    ocean_shore_pebble = 27,
    savanna_dry_grassy = 28,
    savanna_wet_muddy = 29,
    pineforest_rocky = 30,
    ocean_shore_bare = 31,
    ocean_shallow_pebble = 32,
    ocean_shore_wet = 33,
    lake_warm = 34,
    lake_cold = 35,
    lake_warm_bank = 36,
    lake_cold_bank = 37,
    frozenlake = 38,
    hotspring = 39,
    snow_mild = 40,
    snow_mild_2 = 41,
    snow_harsh = 42,
    snow_harsh_2 = 43,
    ocean_shore_snow = 44
};

} // namespace Map
