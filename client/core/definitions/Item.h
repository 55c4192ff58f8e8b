/*
 * Gives plain objects and containers their common behaviour, as a base template that takes the
 * final class as Kind. Getters for limits and fixed traits read shared(), while values that differ
 * from one object to the next sit in instanceParameters, the only part that the setters here
 * write. Clone joins the two sides: it copies the whole object, then puts the defaults back.
 */
#pragma once

#include "client/contracts/IStackableData.h"
#include "client/core/definitions/Capabilities.h"
#include "client/core/definitions/IToolData.h"
#include "client/core/definitions/IWearableData.h"

namespace Data
{

struct ItemParameters
{
    int max_count_as_source = 0; // how often something can be taken from it
    bool wearable = false;
    zell::objdef::EWearMode wear_mode{};
    bool isRemovableFromBody = false;
    int warmth = 0;
    float carry_efficiency = 0;
    int max_durability = 0;
};

// The definition reader fills these by position, source count first and durability second, so the
// order of the fields counts. It gives no color_sequence, which therefore starts at 0.
struct ItemInstanceParameters
{
    int curr_count_as_source = 0;
    int durability = 0;
    uint32_t color_sequence = 0;
};

// What people make, use, wear and build with: the common part of plain objects and containers.
template <typename Kind, typename KindState>
class Item : public Barrier<HeatSource<Holdable<Stowable<DataObjectOf<Kind, KindState>>>>>,
             public virtual IStackableData,
             public virtual IToolData,
             public virtual IWearableData
{
public:
    // With the current state's defaults, not with the own values.
    std::unique_ptr<DataObject> Clone() const override
    {
        // The cast to Kind makes the copy one of the final class; a copy made as Item would lose
        // what Kind adds.
        auto copy = std::make_unique<Kind>(static_cast<const Kind&>(*this));
        static_cast<Item&>(*copy).TakeDefaults();
        return copy;
    }

    uint32_t colorSequence() const override { return GetColorSequence(); }
    uint32_t GetColorSequence() const { return this->instanceParameters.color_sequence; }
    void SetColorSequence(uint32_t colorSequence) { this->instanceParameters.color_sequence = colorSequence; }

    int GetCurrSourceCount() const override { return this->instanceParameters.curr_count_as_source; }
    int GetMaxSourceCount() const override { return this->shared().max_count_as_source; }

    int GetMaxDurability() const override { return this->shared().max_durability; }
    int GetDurability() const override { return this->instanceParameters.durability; }
    void SetDurability(int durability) override { this->instanceParameters.durability = durability; }

    bool wearable() const override { return this->shared().wearable; }
    WearMode wearMode() const override { return ObjectData::ConvertWearMode(this->shared().wear_mode); }
    bool isRemovableFromBody() const { return this->shared().isRemovableFromBody; }
    int warmth() const override { return this->shared().warmth; }
    // ItemParameters has no such field: it comes from BarrierParameters, which the kind's shared
    // parameters have to include.
    int protection() const override { return this->shared().protection; }
};

} // namespace Data
