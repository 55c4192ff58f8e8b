#pragma once

// What warms its surroundings, or cools them with a negative value.
struct IRadiationHeatSourceData
{
    virtual ~IRadiationHeatSourceData() = default;

    virtual int radiationHeat() const = 0;
};
