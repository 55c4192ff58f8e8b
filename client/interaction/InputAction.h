#pragma once

#include "engine/base/Standard.h"

namespace Interaction
{

// The inputs of the radial menu: its slots, and the entries of an open submenu.
enum class InputAction
{
    ContextMenuHint,
    ContextMenuLowerLeft,
    ContextMenuLowerRight,
    ContextMenuUpperLeft,
    ContextMenuUpperRight,
    ContextMenuTop,
    CraftingAlternative1,
    CraftingAlternative2,
    CraftingAlternative3,
    CraftingAlternative4,
    CraftingAlternative5,
    CraftingAlternative6,
    CraftingAlternative7,
    CraftingAlternative8,
    CraftingAlternative9,
};

// Knows the key of each of them, as the player reads it.
struct IShortcuts
{
    virtual ~IShortcuts() = default;
    virtual std::string GetDisplayName(InputAction input) const = 0;
};

} // namespace Interaction
