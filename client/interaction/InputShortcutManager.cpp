/*
 * Finds the text to show for the key of an input. Both overloads choose an action name, a place
 * among its controls and a fallback, and leave the search to KeyOf. That looks the action up
 * afresh at each call, so nothing is cached here and the class holds no state.
 */
#include "client/interaction/InputShortcutManager.h"

#include "engine/ui/Ui.h"

using Interaction::InputAction;

const InputShortcutManager& InputShortcutManager::Current()
{
    static const InputShortcutManager instance;
    return instance;
}

// Of a control among all those of the action.
static std::string KeyOf(std::string_view actionName, size_t place, std::string_view otherwise)
{
    engine::InputActionMap* map = engine::Ui::Current().input.FindMap("player actions");
    engine::InputAction* action = map ? map->Find(actionName) : nullptr;
    if (!action)
        return std::string(otherwise);
    auto controls = action->controls();
    // An action with fewer controls than asked for gets the fallback too, just like an unknown
    // one.
    return place < controls.size() ? controls[place]->displayName() : std::string(otherwise);
}

std::string InputShortcutManager::GetDisplayName(moveInputs input) const
{
    struct Key
    {
        size_t place; // directions are bound in the order up, down, left, right
        std::string_view name;
    };
    // Indexed by moveInputs, so it keeps that order. A is 1 there, but left is the third binding,
    // hence {2, "A"}.
    static constexpr Key keys[] = {{0, "W"}, {2, "A"}, {1, "S"}, {3, "D"}};
    const Key& key = keys[size_t(input)];
    return KeyOf("analog_move", key.place, key.name);
}

std::string InputShortcutManager::GetDisplayName(InputAction input) const
{
    struct Slot
    {
        std::string_view action, name;
    };
    static constexpr Slot slots[] = {
        {"context_hint", "ContextMenuHint"},
        {"context_lower_left", "ContextMenuLowerLeft"},
        {"context_lower_right", "ContextMenuLowerRight"},
        {"context_upper_left", "ContextMenuUpperLeft"},
        {"context_upper_right", "ContextMenuUpperRight"},
        {"context_top", "ContextMenuTop"},
    };
    // The crafting alternatives follow the six slots in the enum: CraftingAlternative1 is 6 and
    // throws here.
    if (size_t(input) >= std::size(slots))
        throw std::out_of_range("Input not mapped to an action");
    const Slot& slot = slots[size_t(input)];
    return KeyOf(slot.action, 0, slot.name);
}
