/*
 * Keeps a nameable place's data in two parts: parameters read through shared(), and the name and
 * count that belong to the instance. The limit on sources and the portal flag come from the first
 * part, while the setters change only the second.
 */
#pragma once

#include "client/core/definitions/Capabilities.h"

namespace zell::objdef
{
struct TribeAccessorDef;
}

namespace Data
{

struct TribeAccessorSharedParameters : ParameterGroups<BarrierParameters>
{
    int geo_range = 0;
    int max_count_as_source = 0;
    bool is_portal = false;
};

struct TribeAccessorInstanceParameters
{
    std::string geo_name; // that players gave the place; empty: none yet
    int curr_count_as_source = 0;
};

struct TribeAccessorState : ObjectState
{
    TribeAccessorSharedParameters sharedParams;
    TribeAccessorInstanceParameters instanceParams;
};

// A place of the tribe that players can name: a marker or a portal.
class TribeAccessor final : public Barrier<DataObjectOf<TribeAccessor, TribeAccessorState>>
{
public:
    static constexpr std::string_view kindName = "TribeAccessor";
    using Table = zell::objdef::TribeAccessorDef;

    int GetCurrSourceCount() const { return instanceParameters.curr_count_as_source; }
    // Takes the new total, not a difference, and does not hold it to GetMaxSourceCount; a caller
    // that needs the limit has to compare the two itself.
    void SetCurrCount(int resourceCount) { instanceParameters.curr_count_as_source = resourceCount; }
    int GetMaxSourceCount() const { return shared().max_count_as_source; }
    const std::string& GetGeoName() const { return instanceParameters.geo_name; }
    void SetGeoName(std::string name) { instanceParameters.geo_name = std::move(name); }

    bool isPortal() const override { return shared().is_portal; }
};

} // namespace Data
