#pragma once

// What can be eaten or drunk. The values of a fluid are for a hundredth of a portion.
struct IEatableData
{
    virtual ~IEatableData() = default;

    virtual bool eatable() const = 0;
    virtual bool isFluid() const = 0;
    virtual float foodValue() const = 0;
    virtual float foodHeat() const = 0;
};
