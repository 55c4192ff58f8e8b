#pragma once

struct IObject;

// The view of something that holds one object for show or use: a torch holder, a rack.
struct IHolderView
{
    virtual ~IHolderView() = default;
    virtual IObject* HeldItem() const = 0;
};
