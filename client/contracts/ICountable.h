#pragma once

#include "client/contracts/IStackableData.h"
#include "engine/event/Event.h"

// The view of a thing with counts. Its parts show themselves by them.
struct ICountable : virtual IStackableData
{
    engine::Event<int> partStackVisibilityEvent;
    engine::Event<int> partSourceVisibilityEvent;
};
