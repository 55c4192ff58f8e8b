#pragma once

#include "client/contracts/IStackableData.h"
#include "client/core/definitions/DataObject.h"
#include "client/core/definitions/IBarrierData.h"
#include "client/core/definitions/IEatableData.h"
#include "client/core/definitions/IHoldableData.h"
#include "client/core/definitions/IRadiationHeatSourceData.h"
#include "client/core/definitions/IToolData.h"
#include "client/core/definitions/IWearableData.h"

namespace zell::objdef
{
struct GenericObjectDef;
}

namespace Data
{

struct GenericObjectSharedParameters
{
    int max_count_as_source = 0; // how often something can be taken from it
    int max_count_in_stack = 0;
    bool holdable = false;
    zell::objdef::EHoldMode hold_mode{};
    bool stack_holdable = false;
    zell::objdef::EHoldMode stack_hold_mode{};
    bool containable = false;
    int unit_volume = 0;
    int unit_weight = 0;
    std::vector<std::string> allowed_containers;
    std::vector<std::string> allowed_holding_playables;
    bool eatable = false;
    bool baby_food = false;
    bool heals_wounds = false;
    bool wearable = false;
    zell::objdef::EWearMode wear_mode{};
    bool isRemovableFromBody = false;
    float food_value = 0;
    float food_heat = 0;
    int range = 0; // its reach as a tool, in tiles, where the action doesn't say
    int quality = 0;
    int max_durability = 0;
    std::vector<std::string> worn_bonus, held_bonus, food_bonus; // names of blessings
    bool is_wall = false;
    int insulation = 0;
    int radiation_heat = 0;
    int protection = 0;
    int warmth = 0;
    float carry_efficiency = 0;
};

struct GenericObjectInstanceParameters
{
    int curr_count_as_source = 0;
    int curr_count_in_stack = 0;
    int durability = 0;
    uint32_t color_sequence = 0;
};

struct GenericObjectState : ObjectState
{
    GenericObjectSharedParameters sharedParams;
    GenericObjectInstanceParameters instanceParams;
};

// A plain object: a material, tool, food or piece of clothing, a wall or a floor.
class GenericObject final : public DataObjectOf<GenericObject, GenericObjectState>,
                            public virtual IStackableData,
                            public virtual IToolData,
                            public virtual IHoldableData,
                            public virtual IRadiationHeatSourceData,
                            public virtual IBarrierData,
                            public virtual IWearableData,
                            public virtual IEatableData
{
public:
    static constexpr std::string_view kindName = "GenericObject";
    using Table = zell::objdef::GenericObjectDef;

    std::unique_ptr<DataObject> Clone() const override; // with the current state's defaults, not with the own values

    bool containable() const override { return shared().containable; }
    int volume() const override { return shared().unit_volume; }
    int weight() const override { return shared().unit_weight; }
    const std::vector<std::string>& allowed_containers() const override { return shared().allowed_containers; }
    const std::vector<std::string>& worn_bonus() const override { return shared().worn_bonus; }
    const std::vector<std::string>& held_bonus() const override { return shared().held_bonus; }
    const std::vector<std::string>& food_bonus() const override { return shared().food_bonus; }
    uint32_t colorSequence() const override { return GetColorSequence(); }
    uint32_t GetColorSequence() const { return m_instance_parameters.color_sequence; }
    void SetColorSequence(uint32_t colorSequence) { m_instance_parameters.color_sequence = colorSequence; }

    int GetCurrStackCount() const override { return m_instance_parameters.curr_count_in_stack; }
    int GetCurrSourceCount() const override { return m_instance_parameters.curr_count_as_source; }
    void SetCurrCount(int resourceCount, int stackCount) override;
    bool IsStackable() const override { return shared().max_count_in_stack > 1; }
    int GetMaxStackCount() const override { return shared().max_count_in_stack; }
    int GetMaxSourceCount() const override { return shared().max_count_as_source; }

    int GetMaxDurability() const override { return shared().max_durability; }
    int GetDurability() const override { return m_instance_parameters.durability; }
    void SetDurability(int durability) override { m_instance_parameters.durability = durability; }
    int GetQuality() const override { return shared().quality; }
    int range() const { return shared().range; }

    bool isHoldable() const override; // one and a stack of several can differ
    HoldMode getHoldMode() const override;
    const std::vector<std::string>& allowed_holding_playables() const override
    {
        return shared().allowed_holding_playables;
    }

    int radiationHeat() const override { return shared().radiation_heat; }
    bool isWallForRoom() const override { return shared().is_wall && m_data->isWall(); }
    bool isFloor() const override { return m_data->isFloor(); }
    bool isPortal() const override { return false; }
    int insulation() const override { return shared().insulation; }
    int protection() const override { return shared().protection; }

    bool wearable() const override { return shared().wearable; }
    WearMode wearMode() const override { return ObjectData::ConvertWearMode(shared().wear_mode); }
    bool isRemovableFromBody() const { return shared().isRemovableFromBody; }
    int warmth() const override { return shared().warmth; }

    bool eatable() const override { return shared().eatable; }
    bool isFluid() const override { return false; }
    bool babyFood() const { return shared().baby_food; }
    bool healsWounds() const { return shared().heals_wounds; }
    float foodValue() const override { return shared().food_value; }
    float foodHeat() const override { return shared().food_heat; }
};

using GenericObjectData = ObjectDataOf<GenericObject>;

} // namespace Data
