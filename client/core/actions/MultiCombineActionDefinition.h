#pragma once

#include "client/core/actions/IActionDefinition.h"
#include "client/core/actions/MultiPartCombineAction.h"

namespace Data::Actions
{

// An action that combines several things. Names that it has no use for are empty.
struct MultiCombineActionDefinition final : IActionDefinition
{
    std::string product;
    std::string tool;
    std::string targetCategory; // what holds the ingredients, or is the one ingredient
    Ingredient part1, part2;    // held
    std::vector<Ingredient> targets;
    std::string resultEnv;

    std::shared_ptr<const IAction> CreateAction() const override;

protected:
    HeldItems heldItems(const IAction* action) const override;
};

} // namespace Data::Actions
