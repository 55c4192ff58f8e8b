#pragma once

#include "client/interaction/actions/ActionContext.h"

// The slots of the radial menu. Single things are taken at the upper right, whole stacks and containers at the upper
// left; below, the hands give away what they hold; things are made at the top.
enum class ActionSlot
{
    UpperRight = 0,
    LowerRight = 1,
    LowerLeft = 2,
    UpperLeft = 3,
    Top = 4,
};

// The offered actions by slot, in the order in which the rules found them. The first is the slot's action.
class ActionModel
{
public:
    using Actions = std::vector<ActionContext>;

    const Actions& GetActions(ActionSlot slot) const { return slots[size_t(slot)]; }
    const ActionContext* GetAction(ActionSlot slot) const
    {
        return GetActions(slot).empty() ? nullptr : &GetActions(slot).front();
    }
    ActionContext& AddAction(ActionSlot slot, ActionContext action)
    {
        return slots[size_t(slot)].emplace_back(std::move(action));
    }
    bool Empty() const
    {
        return std::all_of(slots.begin(), slots.end(), [](const Actions& actions) { return actions.empty(); });
    }
    void Clear()
    {
        for (Actions& actions : slots)
            actions.clear();
    }

private:
    std::array<Actions, 5> slots;
};
