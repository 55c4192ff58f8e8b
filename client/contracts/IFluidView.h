#pragma once

// The view of a liquid or of grain, which is counted by volume.
struct IFluidView
{
    virtual ~IFluidView() = default;
    virtual int volume() const = 0;
};
