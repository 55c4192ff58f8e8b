#pragma once

#include "engine/scene/Runtime.h"

// The interface of the game is made of parts that each do one thing. Whoever needs one finds it by what it does:
//     if (auto* menu = GameUi<IContextMenu>()) menu->HideContextMenu();
// None in a scene without such a part.
template <typename Part>
Part* GameUi()
{
    static engine::Ref<Part> found;
    if (!found)
        found = engine::Runtime::Current().Find<Part>();
    return found.get();
}
