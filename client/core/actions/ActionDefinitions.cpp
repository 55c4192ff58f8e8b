/*
 * Turns definitions of actions, which name their items by text, into action objects that hold ids.
 * Each CreateAction translates the names through StringManager and hands the values to the
 * matching action class. The questions about ranks are answered once for all kinds of definitions,
 * from the pairs of name and id that heldItems gives. The lookups by name choose the user action
 * for a kind of definition.
 */
#include "client/core/actions/MultiCombineActionDefinition.h"
#include "client/core/actions/SingleTargetActionDefinition.h"
#include "client/core/definitions/ParseUtils.h"
#include "client/core/text/StringManager.h"

namespace Data::Actions
{

static uint32_t Id(std::string_view name) { return StringManager::Id(name); }

bool IActionDefinition::HasItemRanks() const
{
    // Without an action only the names are of use here, and one name with a rank is enough.
    HeldItems held = heldItems(nullptr);
    return std::any_of(held.begin(), held.end(),
        [](auto& item) { return ParseUtils::GetNameAndRank(item.first).second != ParseUtils::noRank; });
}

bool IActionDefinition::ActionHasHighestKnownRanks(
    const IAction& action, const CategoriesByName& categories, const IKnowledge& player) const
{
    // All slots have to pass. Unused ones are handed on too, so ValidateItemCategory also decides
    // about empty names.
    HeldItems held = heldItems(&action);
    return std::all_of(held.begin(), held.end(),
        [&](auto& item) { return Utils::ValidateItemCategory(item.first, item.second, categories, player); });
}

// --- On one target

IActionDefinition::HeldItems SingleTargetActionDefinition::heldItems(const IAction* action) const
{
    // For null or an action of another kind the cast gives null, and the ids keep their default
    // values.
    SingleTargetValues made;
    if (auto* single = dynamic_cast<const SingleTargetAction*>(action))
        made = single->values();
    return {{toolName, made.toolId}, {secToolName, made.secToolId}, {partName, made.partId}, {part2Name, made.part2Id}};
}

SingleTargetValues SingleTargetActionDefinition::ToValues() const
{
    return {.actionId = id,
        .category = category,
        .action = userAction,
        .skill = skill,
        .skillLevel = skillLevel,
        .toolId = Id(toolName),
        .secToolId = Id(secToolName),
        .partId = Id(partName),
        .part2Id = Id(part2Name),
        .targetId = Id(targetName),
        .remainId = Id(remainName),
        .productId = Id(productName),
        .resultEnvId = Id(resultEnvName),
        .soundId = Id(sound),
        .cost = cost,
        .resultInStack = resultInStack,
        .range = range,
        .biomes = biomes,
        .hintResult = hintResult,
        .hintRemain = hintRemain};
}

std::shared_ptr<const IAction> SingleTargetActionDefinition::CreateAction() const
{
    return std::make_shared<SingleTargetAction>(ToValues());
}
std::shared_ptr<const IAction> MergeActionDefinition::CreateAction() const
{
    // The values are the same as for the base definition; only the class of the action differs.
    return std::make_shared<MergeAction>(ToValues());
}
std::shared_ptr<const IAction> DecomposeActionDefinition::CreateAction() const
{
    return std::make_shared<DecomposeAction>(ToValues());
}

UserAction SingleTargetActionDefinition::GetCombineAction(std::string_view name)
{
    // Every name but these two counts as a merge, so a misspelt one is not noticed here.
    return name == "Hunting" ? UserAction::Hunting : name == "Feed" ? UserAction::Feed : UserAction::Merge;
}

UserAction SingleTargetActionDefinition::GetHarvestAction(std::string_view name)
{
    // Built on the first call and kept. The keys are views of literals, which live as long as the
    // program. Unlike the other lookups, this one has no usual action to fall back on and gives
    // None for an unknown name.
    static const std::map<std::string_view, UserAction> kinds{{"HandCollect", UserAction::Collect},
        {"ToolHarvest", UserAction::Harvest}, {"CollectPartial", UserAction::PartialCollect},
        {"HarvestPartial", UserAction::PartialHarvest}, {"ForceSplit", UserAction::ForceSplit}};
    auto found = kinds.find(name);
    return found == kinds.end() ? UserAction::None : found->second;
}

UserAction SingleTargetActionDefinition::GetConvertAction(std::string_view name)
{
    return name == "ToolHunt" ? UserAction::Hunting : UserAction::Tool;
}

UserAction SingleTargetActionDefinition::GetConvertAndCollectAction(std::string_view name)
{
    return name == "HuntThenGet" ? UserAction::Hunting : UserAction::Convert;
}

UserAction SingleTargetActionDefinition::GetBiomeUseAction(std::string_view name)
{
    return name == "BiomePour" ? UserAction::BiomeUseAsPour : UserAction::BiomeUse;
}

// --- Of several parts

IActionDefinition::HeldItems MultiCombineActionDefinition::heldItems(const IAction* action) const
{
    // For null or an action of another kind all four ids are 0, while the names are still given.
    auto* made = dynamic_cast<const MultiPartCombineAction*>(action);
    return {{tool, made ? made->toolId() : 0}, {part1.type, made ? made->part1Id() : 0},
        {part2.type, made ? made->part2Id() : 0}, {targetCategory, made ? made->targetId() : 0}};
}

std::shared_ptr<const IAction> MultiCombineActionDefinition::CreateAction() const
{
    // The ingredients are copied into a vector of their own, which actions can share without
    // depending on this definition. Parts and ingredients keep their types as text; the other
    // items become ids.
    return std::make_shared<MultiPartCombineAction>(MultiPartValues{.actionId = id,
        .category = category,
        .action = userAction,
        .skill = skill,
        .skillLevel = skillLevel,
        .toolId = Id(tool),
        .part1 = part1,
        .part2 = part2,
        .targetId = Id(targetCategory),
        .ingredients = std::make_shared<std::vector<Ingredient>>(targets),
        .productId = Id(product),
        .result_env = Id(resultEnv),
        .soundId = Id(sound),
        .cost = cost,
        .hintResult = hintResult});
}

} // namespace Data::Actions
