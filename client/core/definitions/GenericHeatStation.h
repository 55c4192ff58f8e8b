#pragma once

#include "client/core/definitions/DataObject.h"
#include "client/core/definitions/IBarrierData.h"
#include "client/core/definitions/IRadiationHeatSourceData.h"

namespace zell::objdef
{
struct GenericHeatStationDef;
}

namespace Data
{

struct GenericHeatStationSharedParameters
{
    bool is_wall = false;
    int insulation = 0;
    int radiation_heat = 0;
};

struct GenericHeatStationState : ObjectState
{
    GenericHeatStationSharedParameters sharedParams;
};

// A fireplace, oven or other place that warms or cools, perhaps as a part of a wall.
class GenericHeatStation final : public DataObjectOf<GenericHeatStation, GenericHeatStationState>,
                                 public virtual IRadiationHeatSourceData,
                                 public virtual IBarrierData
{
public:
    static constexpr std::string_view kindName = "GenericHeatStation";
    using Table = zell::objdef::GenericHeatStationDef;

    int radiationHeat() const override { return shared().radiation_heat; }
    int insulation() const override { return shared().insulation; }
    int protection() const override { return 0; }
    bool isWallForRoom() const override { return shared().is_wall && m_data->isWall(); }
    bool isFloor() const override { return m_data->isFloor(); }
    bool isPortal() const override { return false; }
};

using GenericHeatStationData = ObjectDataOf<GenericHeatStation>;

} // namespace Data
