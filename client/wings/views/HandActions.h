#pragma once

#include "client/contracts/IHolderView.h"
#include "client/contracts/IObject.h"
#include "client/core/actions/IActionProvider.h"
#include "client/core/text/StringManager.h"

namespace Game
{

// The first action on a single target that goes with one of these descriptions, or none.
inline IActionProvider::SingleTargetAction FindFirst(const IActionProvider& actions, bool targetIsStack,
    std::initializer_list<Data::Actions::SingleTargetValues> descriptions)
{
    if (!targetIsStack)
        for (auto& description : descriptions)
            if (auto found = actions.GetAction(description))
                return found;
    return nullptr;
}

// What can be heated: the one in the hand at the target, or the target with the one in the hand.
struct HeatAction
{
    static IActionProvider::SingleTargetAction FindMatchAction(
        const IObject* mainHand, uint32_t target, const IActionProvider& actions, bool targetIsStack)
    {
        using enum Data::Actions::UserAction;
        auto* holder = dynamic_cast<const IHolderView*>(mainHand);
        if (const IObject* item = holder ? holder->HeldItem() : nullptr)
            mainHand = item;
        const uint32_t held = mainHand ? Data::StringManager::StringId(mainHand->fullName()) : 0;
        return FindFirst(actions, targetIsStack,
            {{.action = HeatUp, .partId = held, .targetId = target},
                {.action = HeatUp, .partId = target, .targetId = held},
                {.action = DepositHeldHeatSource, .partId = held, .targetId = target},
                {.action = DepositHeldHeatSource, .partId = target, .targetId = held}});
    }
};

// What a tool does to the target, whatever the other hand has to do with it.
struct ToolAction
{
    static IActionProvider::SingleTargetAction FindMatchAction(
        uint32_t mainHand, uint32_t offHand, uint32_t target, const IActionProvider& actions, bool targetIsStack)
    {
        using enum Data::Actions::UserAction;
        return FindFirst(actions, targetIsStack,
            {{.action = Tool, .toolId = mainHand, .partId = offHand, .targetId = target},
                {.action = Tool, .toolId = mainHand, .secToolId = offHand, .targetId = target},
                {.action = Tool, .toolId = offHand, .secToolId = mainHand, .targetId = target},
                {.action = Tool, .toolId = mainHand, .targetId = offHand, .resultEnvId = target},
                {.action = Tool, .toolId = mainHand, .targetId = target, .resultEnvId = offHand}});
    }
};

} // namespace Game
