#pragma once

namespace Data
{

// The view of something that may be eaten or drunk.
struct IEatable
{
    virtual ~IEatable() = default;

    virtual bool eatable() const = 0;
    virtual bool drinkable() const = 0;
    virtual bool babyFood() const = 0;
    virtual bool healsWounds() const = 0;
    virtual float foodValue() const = 0;
    virtual float foodHeat() const = 0;
};

} // namespace Data
