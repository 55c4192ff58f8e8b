#pragma once

#include "client/core/definitions/Item.h"

namespace zell::objdef
{
struct GenericObjectDef;
}

namespace Data
{

struct GenericObjectSharedParameters
    : ParameterGroups<ItemParameters, StowParameters, HoldParameters, BarrierParameters, HeatParameters, FoodParameters>
{
    int max_count_in_stack = 0;
    bool stack_holdable = false;
    zell::objdef::EHoldMode stack_hold_mode{};
    int range = 0; // its reach as a tool, in tiles, where the action doesn't say
    int quality = 0;
};

struct GenericObjectInstanceParameters : ItemInstanceParameters
{
    int curr_count_in_stack = 0;
};

struct GenericObjectState : ObjectState
{
    GenericObjectSharedParameters sharedParams;
    GenericObjectInstanceParameters instanceParams;
};

// A plain object: a material, tool, food or piece of clothing, a wall or a floor.
class GenericObject final : public Eatable<Item<GenericObject, GenericObjectState>>
{
public:
    static constexpr std::string_view kindName = "GenericObject";
    using Table = zell::objdef::GenericObjectDef;

    int GetCurrStackCount() const override { return instanceParameters.curr_count_in_stack; }
    int GetMaxStackCount() const override { return shared().max_count_in_stack; }
    bool IsStackable() const override { return shared().max_count_in_stack > 1; }
    void SetCurrCount(int resourceCount, int stackCount) override;

    bool isHoldable() const override; // one and a stack of several can differ
    HoldMode getHoldMode() const override;

    int GetQuality() const override { return shared().quality; }
    int range() const { return shared().range; }
    bool isFluid() const override { return false; }
};

} // namespace Data
