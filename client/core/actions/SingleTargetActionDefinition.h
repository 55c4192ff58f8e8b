#pragma once

#include "client/core/actions/IActionDefinition.h"
#include "client/core/actions/SingleTargetAction.h"

namespace Data::Actions
{

// An action on one target. Names that it has no use for are empty.
struct SingleTargetActionDefinition : IActionDefinition
{
    std::string toolName, secToolName;
    std::string partName, part2Name;
    std::string targetName;
    std::string remainName;
    std::string productName;
    std::string resultEnvName;
    int resultInStack = 1;
    int range = -1;
    std::vector<zell::data::BiomeId> biomes;
    bool hintRemain = true;

    std::shared_ptr<const IAction> CreateAction() const override;

    // The server's keyword picks the kind of an action among those that are alike.
    static UserAction GetCombineAction(std::string_view name);
    static UserAction GetHarvestAction(std::string_view name); // None when it is none of the keywords
    static UserAction GetConvertAction(std::string_view name);
    static UserAction GetConvertAndCollectAction(std::string_view name);
    static UserAction GetBiomeUseAction(std::string_view name);

protected:
    HeldItems heldItems(const IAction* action) const override;
    SingleTargetValues ToValues() const;
};

struct MergeActionDefinition final : SingleTargetActionDefinition
{
    std::shared_ptr<const IAction> CreateAction() const override;
};

struct DecomposeActionDefinition final : SingleTargetActionDefinition
{
    std::shared_ptr<const IAction> CreateAction() const override;
};

} // namespace Data::Actions
