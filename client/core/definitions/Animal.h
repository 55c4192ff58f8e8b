/*
 * Describes animals by stacking the container, hold and stow layers on a data object, each of
 * which answers from its own group of the shared parameters. What the layers don't cover, movement
 * and riding, is answered here from the same record.
 */
#pragma once

#include "client/core/definitions/Capabilities.h"
#include "client/core/definitions/ContainerRules.h"

namespace zell::objdef
{
struct AnimalDef;
}

namespace Data
{

// Every layer of Animal needs its group in this list, since it reads its fields through shared().
struct AnimalSharedParameters : ParameterGroups<ContainerParameters, StowParameters, HoldParameters>
{
    bool moveInWater = false;
    bool moveInLowAir = false;
    bool ridable = false;
    int riding_slots = 0;
};

struct AnimalState : ObjectState
{
    AnimalSharedParameters sharedParams;
};

// An animal. Some can be carried, some be ridden or loaded.
class Animal final : public Containing<Holdable<Stowable<DataObjectOf<Animal, AnimalState>>>>
{
public:
    static constexpr std::string_view kindName = "Animal";
    using Table = zell::objdef::AnimalDef;

    bool organizer() const override { return false; }

    bool moveInWater() const { return shared().moveInWater; }
    bool moveInLowAir() const { return shared().moveInLowAir; }
    bool ridable() const override { return shared().ridable; }
    int numRidingSlots() const override { return shared().riding_slots; }
    int maxNumRidingSlots() const; // in whatever state
};

} // namespace Data
