/*
 * Joins the selectable, containable view with the interfaces for counting, wearing and eating. The
 * values behind these come from the data object at each call, so the view has no copies that could
 * go stale. What the view adds is how the thing is shown, named and carried, and the events that
 * tell others of a change.
 */
#pragma once

#include "client/contracts/ICountable.h"
#include "client/core/definitions/GenericObject.h"
#include "client/objects/Containable.h"
#include "client/objects/IEatable.h"
#include "client/objects/IWearable.h"
#include "client/objects/Selectable.h"

// The view of a plain thing: a stone, a tool, food, clothes, a stack of sticks, a bush with berries left.
class GenericObjectController : public Selectable<Containable<InstancedDataObject<Data::GenericObject>>>,
                                public virtual ICountable,
                                public virtual Data::IWearable,
                                public virtual Data::IEatable
{
public:
    // Ties the state event to the holding event, so a change of state reaches whoever follows the
    // holding.
    void OnCreate() override;

    // --- The server's values
    void SetCurrCount(int resourceCount, int stackCount) override;
    // Announces a change of holding even when the value is the same as before.
    void SetDurability(int durability);
    // Unlike the durability, an equal value is dropped without any event.
    void SetColorSequence(uint32_t colorSequence);

    int GetCurrStackCount() const override { return dataObject().GetCurrStackCount(); }
    int GetCurrSourceCount() const override { return dataObject().GetCurrSourceCount(); }
    bool IsStackable() const override { return dataObject().IsStackable(); }
    int GetMaxStackCount() const override { return dataObject().GetMaxStackCount(); }
    int GetMaxSourceCount() const override { return dataObject().GetMaxSourceCount(); }
    int GetMaxDurability() const override { return dataObject().GetMaxDurability(); }
    int GetDurability() const override { return dataObject().GetDurability(); }

    std::string displayName() const override;   // worn-down things with how much is left of them
    // This override would hide the other overloads of the base class, which the using declaration
    // brings back.
    TilePosition gridPosition() const override; // in a container, that of the container
    using Selectable::gridPosition;
    bool holdLevel() const override;
    VisualisationMode GetHeldVisualisationMode() const override;

    bool eatable() const override { return dataObject().eatable(); }
    // Fixed here and not asked of the data object: no plain thing is a drink.
    bool drinkable() const override { return false; }
    bool babyFood() const override { return dataObject().babyFood(); }
    bool healsWounds() const override { return dataObject().healsWounds(); }
    float foodValue() const override { return dataObject().foodValue(); }
    float foodHeat() const override { return dataObject().foodHeat(); }

    // Needs both the definition's word and a mode of wearing; with the mode NONE a thing is not
    // wearable, whatever the definition says.
    bool wearable() const override { return dataObject().wearable() && wearMode() != Data::WearMode::NONE; }
    Data::WearMode wearMode() const override { return dataObject().wearMode(); }
    bool isRemovableFromBody() const override { return dataObject().isRemovableFromBody(); }
    // Leads from the wearable interface back to the view itself.
    ISelectableObject* selectableObject() override { return this; }
    int warmth() const override { return dataObject().warmth(); }
    int protection() const override { return dataObject().protection(); }

protected:
    // Called by SetCurrCount, and tells the parts of the view how many to show.
    void OnNotifySubComponents() override;

private:
    // The name of the state is ignored: each change counts.
    void OnOwnStateChanged(IObject&, const std::string&) { holdingChangeEvent(*this); }
    // Three stackable sticks are several, one stick is not, and neither is a thing that can't be
    // stacked, whatever its count. Both the way of holding and the level carrying depend on this.
    bool isSeveral() const { return IsStackable() && GetCurrStackCount() > 1; }
};
