#pragma once

#include "client/core/definitions/DataObject.h"
#include "client/core/definitions/IBarrierData.h"
#include "client/core/definitions/IEatableData.h"
#include "client/core/definitions/IHoldableData.h"
#include "client/core/definitions/IRadiationHeatSourceData.h"

// What several kinds of objects can do alike. A kind puts its shared parameters together from the records here, and
// its class from the layers that answer by them:
//     struct BoxSharedParameters : ParameterGroups<StowParameters, HoldParameters> {};
//     class Box final : public Holdable<Stowable<DataObjectOf<Box, BoxState>>> { ... };
namespace Data
{

// ObjectDataReader reads each group by itself.
template <typename... Groups>
struct ParameterGroups : Groups...
{
};

struct StowParameters
{
    bool containable = false;
    int unit_volume = 0; // a fluid has as much as there is of it
    int unit_weight = 0;
    std::vector<std::string> allowed_containers;
};

// Can be put into containers.
template <typename Base>
class Stowable : public Base
{
public:
    bool containable() const override { return this->shared().containable; }
    int volume() const override { return this->shared().unit_volume; }
    int weight() const override { return this->shared().unit_weight; }
    const std::vector<std::string>& allowed_containers() const override { return this->shared().allowed_containers; }
};

struct HoldParameters
{
    bool holdable = false;
    zell::objdef::EHoldMode hold_mode{};
    std::vector<std::string> allowed_holding_playables;
};

template <typename Base>
class Holdable : public Base, public virtual IHoldableData
{
public:
    bool isHoldable() const override { return this->shared().holdable; }
    HoldMode getHoldMode() const override { return ObjectData::ConvertHoldMode(this->shared().hold_mode); }
    const std::vector<std::string>& allowed_holding_playables() const override
    {
        return this->shared().allowed_holding_playables;
    }
};

struct BarrierParameters
{
    bool is_wall = false;
    int insulation = 0;
    int protection = 0; // some kinds never have any
};

template <typename Base>
class Barrier : public Base, public virtual IBarrierData
{
public:
    bool isWallForRoom() const override { return this->shared().is_wall && this->ownData->isWall(); }
    bool isFloor() const override { return this->ownData->isFloor(); }
    bool isPortal() const override { return false; }
    int insulation() const override { return this->shared().insulation; }
    int protection() const override { return this->shared().protection; }
};

struct HeatParameters
{
    int radiation_heat = 0;
};

template <typename Base>
class HeatSource : public Base, public virtual IRadiationHeatSourceData
{
public:
    int radiationHeat() const override { return this->shared().radiation_heat; }
};

struct FoodParameters
{
    bool eatable = false;
    bool baby_food = false;
    bool heals_wounds = false;
    float food_value = 0;
    float food_heat = 0;
    std::vector<std::string> worn_bonus, held_bonus, food_bonus; // names of blessings
};

template <typename Base>
class Eatable : public Base, public virtual IEatableData
{
public:
    bool eatable() const override { return this->shared().eatable; }
    bool babyFood() const { return this->shared().baby_food; }
    bool healsWounds() const { return this->shared().heals_wounds; }
    float foodValue() const override { return this->shared().food_value; }
    float foodHeat() const override { return this->shared().food_heat; }
    const std::vector<std::string>& worn_bonus() const override { return this->shared().worn_bonus; }
    const std::vector<std::string>& held_bonus() const override { return this->shared().held_bonus; }
    const std::vector<std::string>& food_bonus() const override { return this->shared().food_bonus; }
};

} // namespace Data
