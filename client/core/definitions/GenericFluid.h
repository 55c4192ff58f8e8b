#pragma once

#include "client/core/definitions/DataObject.h"
#include "client/core/definitions/IEatableData.h"

namespace zell::objdef
{
struct GenericFluidDef;
}

namespace Data
{

struct GenericFluidSharedParameters
{
    bool containable = false;
    zell::objdef::EContainable contained_type{};
    int unit_weight = 0;
    std::vector<std::string> allowed_containers;
    bool eatable = false;
    bool baby_food = false;
    float food_value = 0;
    float food_heat = 0;
    bool heals_wounds = false;
    std::vector<std::string> worn_bonus, held_bonus, food_bonus; // names of blessings
};

struct GenericFluidInstanceParameters
{
    int currVolume = 0; // in hundredths
};

struct GenericFluidState : ObjectState
{
    GenericFluidSharedParameters sharedParams;
    GenericFluidInstanceParameters instanceParams;
};

// What fills containers: a liquid, or grain and the like that can be poured.
class GenericFluid final : public DataObjectOf<GenericFluid, GenericFluidState>, public virtual IEatableData
{
public:
    static constexpr std::string_view kindName = "GenericFluid";
    using Table = zell::objdef::GenericFluidDef;

    ContentType contentType() const override;
    bool containable() const override { return shared().containable; }
    int volume() const override { return m_instance_parameters.currVolume; }
    void SetVolume(int volume) { m_instance_parameters.currVolume = volume; }
    int weight() const override; // of all of it
    const std::vector<std::string>& allowed_containers() const override { return shared().allowed_containers; }
    const std::vector<std::string>& worn_bonus() const override { return shared().worn_bonus; }
    const std::vector<std::string>& held_bonus() const override { return shared().held_bonus; }
    const std::vector<std::string>& food_bonus() const override { return shared().food_bonus; }

    bool eatable() const override { return shared().eatable; }
    bool isFluid() const override { return true; }
    bool babyFood() const { return shared().baby_food; }
    bool healsWounds() const { return shared().heals_wounds; }
    float foodValue() const override { return shared().food_value; }
    float foodHeat() const override { return shared().food_heat; }
};

using GenericFluidData = ObjectDataOf<GenericFluid>;

} // namespace Data
