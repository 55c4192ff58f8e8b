/*
 * Joins the container behaviour of ContentsView with selection, counting and wearing, so that one
 * view can stand on the ground, hold things and be worn. Nearly all values are read from the data
 * object on demand, so nothing has to be kept in step here. Setters write to that data.
 */
#pragma once

#include "client/contracts/ICountable.h"
#include "client/core/definitions/GenericContainer.h"
#include "client/objects/IWearable.h"
#include "client/objects/Selectable.h"
#include "client/objects/containers/ContentsView.h"

// The view of something that others are put into: a basket, bowl, bag or box.
class GenericContainerController : public Selectable<ContentsView<Data::GenericContainer>>,
                                   public virtual ICountable,
                                   public virtual Data::IWearable
{
public:
    void Describe(engine::Fields& fields) override { fields(NAMED(rowSorting)); }

    void SetCurrCount(int resourceCount, int stackCount) override;
    // Only the data changes and no event is raised here, unlike in SetCurrCount; the displayed
    // name picks up the new value when next asked for.
    void SetDurability(int durability) { dataObject().SetDurability(durability); }
    void SetColorSequence(uint32_t colorSequence);

    // A container is a stack of one, so the stack count passed to SetCurrCount doesn't show up
    // here; the source counts do come from the data.
    int GetCurrStackCount() const override { return 1; }
    int GetMaxStackCount() const override { return 1; }
    bool IsStackable() const override { return false; }
    int GetCurrSourceCount() const override { return dataObject().GetCurrSourceCount(); }
    int GetMaxSourceCount() const override { return dataObject().GetMaxSourceCount(); }
    int GetMaxDurability() const override { return dataObject().GetMaxDurability(); }
    int GetDurability() const override { return dataObject().GetDurability(); }

    std::string displayName() const override; // a bowl of water is called water
    bool holdLevel() const override;
    // The interface asks for a changeable container from a const method, hence the cast.
    Data::IContainer* container() const override { return const_cast<GenericContainerController*>(this); }

    // Both are needed: a definition that allows wearing but names no mode has no place on the
    // body.
    bool wearable() const override { return dataObject().wearable() && wearMode() != Data::WearMode::NONE; }
    Data::WearMode wearMode() const override { return dataObject().wearMode(); }
    bool isRemovableFromBody() const override { return dataObject().isRemovableFromBody(); }
    ISelectableObject* selectableObject() override { return this; }
    int warmth() const override { return dataObject().warmth(); }
    int protection() const override { return dataObject().protection(); }
};
