#pragma once

struct IObject;

// Takes world objects that have left the known world back into their pools. A component of the game scene.
struct IObjectRecycler
{
    virtual ~IObjectRecycler() = default;
    virtual void RecycleObject(IObject& object) = 0;
};
