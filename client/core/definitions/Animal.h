#pragma once

#include "client/core/definitions/ContainerRules.h"
#include "client/core/definitions/IHoldableData.h"

namespace zell::objdef
{
struct AnimalDef;
}

namespace Data
{

struct AnimalSharedParameters : ContainerParameters
{
    bool holdable = false;
    zell::objdef::EHoldMode hold_mode{};
    bool containable = false;
    int unit_volume = 0;
    int unit_weight = 0;
    std::vector<std::string> allowed_containers;
    std::vector<std::string> allowed_holding_playables;
    bool moveInWater = false;
    bool moveInLowAir = false;
    bool ridable = false;
    int riding_slots = 0;
};

struct AnimalInstanceParameters
{
    float currSpeed = 0;
};

struct AnimalState : ObjectState
{
    AnimalSharedParameters sharedParams;
    AnimalInstanceParameters instanceParams;
};

// An animal. Some can be carried, some be ridden or loaded.
class Animal final : public DataObjectOf<Animal, AnimalState>, public ContainerRules, public virtual IHoldableData
{
public:
    static constexpr std::string_view kindName = "Animal";
    using Table = zell::objdef::AnimalDef;

    const std::string& fullname() const override { return DataObject::fullname(); }
    bool containable() const override { return shared().containable; }
    int volume() const override { return shared().unit_volume; }
    int weight() const override { return shared().unit_weight; }
    const std::vector<std::string>& allowed_containers() const override { return shared().allowed_containers; }
    bool organizer() const override { return false; }

    bool moveInWater() const { return shared().moveInWater; }
    bool moveInLowAir() const { return shared().moveInLowAir; }
    bool ridable() const override { return shared().ridable; }
    int numRidingSlots() const override { return shared().riding_slots; }
    int maxNumRidingSlots() const; // in whatever state

    bool holdable() const { return shared().holdable; }
    bool isHoldable() const override { return shared().holdable; }
    HoldMode holdMode() const { return ObjectData::ConvertHoldMode(shared().hold_mode); }
    HoldMode getHoldMode() const override { return holdMode(); }
    const std::vector<std::string>& allowed_holding_playables() const override
    {
        return shared().allowed_holding_playables;
    }

private:
    const ContainerParameters& contents() const override { return shared(); }
    const DataObject& container() const override { return *this; }
};

using AnimalData = ObjectDataOf<Animal>;

} // namespace Data
