#pragma once

#include "client/contracts/IStackableData.h"
#include "client/core/definitions/ContainerRules.h"
#include "client/core/definitions/IBarrierData.h"
#include "client/core/definitions/IHoldableData.h"
#include "client/core/definitions/IRadiationHeatSourceData.h"
#include "client/core/definitions/IToolData.h"
#include "client/core/definitions/IWearableData.h"

namespace zell::objdef
{
struct GenericContainerDef;
}

namespace Data
{

struct GenericContainerSharedParameters : ContainerParameters
{
    int max_count_as_source = 0;
    bool holdable = false;
    zell::objdef::EHoldMode hold_mode{};
    bool containable = false;
    int unit_volume = 0;
    int unit_weight = 0;
    std::vector<std::string> allowed_containers;
    std::vector<std::string> allowed_holding_playables;
    bool wearable = false;
    bool isRemovableFromBody = false;
    bool organizer = false; // its description doesn't say what can be put in
    zell::objdef::EWearMode wear_mode{};
    bool is_wall = false;
    int insulation = 0;
    int radiation_heat = 0;
    int protection = 0;
    int warmth = 0;
    float carry_efficiency = 0;
    int max_durability = 0;
};

struct GenericContainerInstanceParameters
{
    int curr_count_as_source = 0;
    int durability = 0;
    uint32_t color_sequence = 0;
};

struct GenericContainerState : ObjectState
{
    GenericContainerSharedParameters sharedParams;
    GenericContainerInstanceParameters instanceParams;
};

// An object that others can be put into: a basket, bowl, bag or box. Some are worn or built.
class GenericContainer final : public DataObjectOf<GenericContainer, GenericContainerState>,
                               public ContainerRules,
                               public virtual IStackableData,
                               public virtual IHoldableData,
                               public virtual IToolData,
                               public virtual IRadiationHeatSourceData,
                               public virtual IBarrierData,
                               public virtual IWearableData
{
public:
    static constexpr std::string_view kindName = "GenericContainer";
    using Table = zell::objdef::GenericContainerDef;

    std::unique_ptr<DataObject> Clone() const override; // with the current state's defaults, not with the own values

    const std::string& fullname() const override { return DataObject::fullname(); }
    bool containable() const override { return shared().containable; }
    int volume() const override { return shared().unit_volume; }
    int weight() const override { return shared().unit_weight; }
    const std::vector<std::string>& allowed_containers() const override { return shared().allowed_containers; }
    uint32_t colorSequence() const override { return GetColorSequence(); }
    uint32_t GetColorSequence() const { return m_instance_parameters.color_sequence; }
    void SetColorSequence(uint32_t colorSequence) { m_instance_parameters.color_sequence = colorSequence; }

    int GetCurrStackCount() const override { return 1; }
    int GetMaxStackCount() const override { return 1; }
    bool IsStackable() const override { return false; }
    int GetCurrSourceCount() const override { return m_instance_parameters.curr_count_as_source; }
    int GetMaxSourceCount() const override { return shared().max_count_as_source; }
    void SetCurrCount(int resourceCount, int) override { m_instance_parameters.curr_count_as_source = resourceCount; }

    int GetMaxDurability() const override { return shared().max_durability; }
    int GetDurability() const override { return m_instance_parameters.durability; }
    void SetDurability(int durability) override { m_instance_parameters.durability = durability; }
    int GetQuality() const override { return 0; }

    bool isHoldable() const override { return shared().holdable; }
    HoldMode getHoldMode() const override
    {
        return shared().hold_mode == zell::objdef::EHoldMode{} ? HoldMode::SINGLE : HoldMode::DOUBLE;
    }
    const std::vector<std::string>& allowed_holding_playables() const override
    {
        return shared().allowed_holding_playables;
    }
    bool organizer() const override { return shared().organizer; }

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

private:
    const ContainerParameters& contents() const override { return shared(); }
    const DataObject& container() const override { return *this; }
};

using GenericContainerData = ObjectDataOf<GenericContainer>;

} // namespace Data
