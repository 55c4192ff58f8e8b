#pragma once

#include "engine/event/Event.h"

enum class Grip
{
    None,
    OneHanded,
    TwoHanded,
};

// Something that a character can carry in the hands.
struct IHoldable
{
    virtual ~IHoldable() = default;

    virtual bool holdable() const = 0;
    virtual bool holdableBySelfPlayer() const = 0;
    virtual Grip grip() const = 0;
    virtual bool holdLevel() const = 0; // the carrying arm is kept still

    engine::Event<IHoldable&> holdingChangeEvent; // how it is to be held has changed
};
