#pragma once

// Counts of a thing: how many lie on one stack, and how often it can still be taken from or used.
struct IStackableData
{
    virtual ~IStackableData() = default;

    virtual int GetCurrStackCount() const = 0;
    virtual int GetCurrSourceCount() const = 0;
    virtual void SetCurrCount(int resourceCount, int stackCount) = 0;
    virtual bool IsStackable() const = 0;
    virtual int GetMaxStackCount() const = 0;
    virtual int GetMaxSourceCount() const = 0;
};
