/*
 * Presents a liquid or grain as something containable and edible, with its values read from the
 * data object.
 */
#pragma once

#include "client/contracts/IFluidView.h"
#include "client/core/definitions/GenericFluid.h"
#include "client/objects/Containable.h"
#include "client/objects/IEatable.h"

// The view of an amount of liquid or grain. It always lies in a container.
class GenericFluidController : public Containable<InstancedDataObject<Data::GenericFluid>>,
                               public virtual IFluidView,
                               public virtual Data::IEatable
{
public:
    int volume() const override { return dataObject().volume(); }
    // Sums in the container follow at once, since they are read from here. Mask and grain height
    // don't: FluidContainer sets those in SetContents.
    void volume(int value) { dataObject().SetVolume(value); }
    bool containable() const override { return true; }

    bool eatable() const override { return dataObject().eatable(); }
    // The content type alone decides this, so grain can be eatable but is never drinkable.
    bool drinkable() const override { return contentType() == Data::ContentType::Liquid; }
    bool babyFood() const override { return dataObject().babyFood(); }
    bool healsWounds() const override { return dataObject().healsWounds(); }
    float foodValue() const override { return dataObject().foodValue(); }
    float foodHeat() const override { return dataObject().foodHeat(); }
};
