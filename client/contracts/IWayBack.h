#pragma once

// What the key that leads back can close, outside of lives.
struct IWayBack
{
    virtual ~IWayBack() = default;
    virtual bool GoBack() = 0; // false when nothing is open here
};
