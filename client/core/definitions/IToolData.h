#pragma once

// What wears off with use. A largest durability above 100000000 never does.
struct IToolData
{
    virtual ~IToolData() = default;

    virtual int GetMaxDurability() const = 0;
    virtual int GetDurability() const = 0;
    virtual void SetDurability(int durability) = 0;
    virtual int GetQuality() const = 0;
};
