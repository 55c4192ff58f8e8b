#pragma once

#include "client/core/definitions/ContainerRules.h"
#include "client/core/definitions/Item.h"

namespace zell::objdef
{
struct GenericContainerDef;
}

namespace Data
{

struct GenericContainerSharedParameters : ParameterGroups<ContainerParameters, ItemParameters, StowParameters,
                                              HoldParameters, BarrierParameters, HeatParameters>
{
    bool organizer = false; // its description doesn't say what can be put in
};

struct GenericContainerState : ObjectState
{
    GenericContainerSharedParameters sharedParams;
    ItemInstanceParameters instanceParams;
};

// An object that others can be put into: a basket, bowl, bag or box. Some are worn or built.
class GenericContainer final : public Containing<Item<GenericContainer, GenericContainerState>>
{
public:
    static constexpr std::string_view kindName = "GenericContainer";
    using Table = zell::objdef::GenericContainerDef;

    int GetCurrStackCount() const override { return 1; }
    int GetMaxStackCount() const override { return 1; }
    bool IsStackable() const override { return false; }
    void SetCurrCount(int resourceCount, int) override { instanceParameters.curr_count_as_source = resourceCount; }
    int GetQuality() const override { return 0; }
    HoldMode getHoldMode() const override // unlike others, it needs both hands in a mode that this program doesn't know
    {
        return shared().hold_mode == zell::objdef::EHoldMode{} ? HoldMode::SINGLE : HoldMode::DOUBLE;
    }
    bool organizer() const override { return shared().organizer; }
};

} // namespace Data
