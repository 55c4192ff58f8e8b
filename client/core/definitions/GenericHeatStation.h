#pragma once

#include "client/core/definitions/Capabilities.h"

namespace zell::objdef
{
struct GenericHeatStationDef;
}

namespace Data
{

struct GenericHeatStationState : ObjectState
{
    ParameterGroups<BarrierParameters, HeatParameters> sharedParams;
};

// A fireplace, oven or other place that warms or cools, perhaps as a part of a wall.
class GenericHeatStation final : public Barrier<HeatSource<DataObjectOf<GenericHeatStation, GenericHeatStationState>>>
{
public:
    static constexpr std::string_view kindName = "GenericHeatStation";
    using Table = zell::objdef::GenericHeatStationDef;
};

} // namespace Data
