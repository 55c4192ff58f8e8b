/*
 * Flattens the packaged actions, whose kinds have different fields, into one Recipe type. ReadAll
 * goes through the definitions and picks by type the instance of Read that copies the fields of
 * that kind. Read then evens out special cases, so that whoever uses a Recipe needs to know less
 * about the kinds.
 */
#include "practice/Recipe.h"

namespace practice
{

using zell::action::ActionType;

// Each kind of action has some of these fields and not others.
#define READ(field, target)                                                                                            \
    if constexpr (requires { action.field; })                                                                          \
    recipe.target = action.field

// READ looks at compile time whether Action has the field, and otherwise leaves the default of the
// Recipe. This works only in a template, where a missing field makes the requires expression false
// instead of being an error.
template <typename Action>
static Recipe Read(ActionType kind, const Action& action)
{
    Recipe recipe{.kind = kind};
    READ(tool, tool);
    READ(tool_primary, tool);
    READ(tool_secondary, tool2);
    READ(part1, part1);
    READ(part2, part2);
    READ(part1_count, count1);
    READ(part2_count, count2);
    READ(target, target);
    READ(biomes, biomes);
    READ(result, result);
    READ(remain, remain);
    READ(result_env, container);
    READ(result_in_stack, resultStack);
    READ(remain_in_stack, remainStack);
    READ(result_volume, resultVolume);
    READ(wear, wear);
    READ(cost, cost);
    READ(skill, skill);
    READ(range, range);
    // Of several targets only the first is kept, with its count. target_counts has to be as long
    // as targets, at least for that first one.
    if constexpr (requires { action.targets; })
        if (!action.targets.empty())
        {
            recipe.target = action.targets[0];
            recipe.targetCount = action.target_counts[0];
        }
    if constexpr (std::is_same_v<Action, zell::action::DepositAndHeatUpOverTimeT>)
    {
        if (action.name == "DepositHeldHeatSource") // lights the target
        {
            recipe.kind = ActionType::UseHandToolConvertObject;
            // From here on it is an ordinary conversion: the heat source is the tool, and the
            // target stays what it was.
            recipe.tool = action.source;
        }
        else
            recipe.part1 = std::exchange(recipe.target, action.source); // what is held goes to the source
    }
    recipe.dyes = action.name == "ColorObject";
    // A packaged 0 counts as 1 here, so that an action gives at least one piece and wears its tool
    // by at least one.
    recipe.resultStack = std::max(recipe.resultStack, 1);
    recipe.remainStack = std::max(recipe.remainStack, 1);
    recipe.wear = std::max(recipe.wear, 1);
    return recipe;
}

#undef READ

bool Recipe::makes() const
{
    return kind != ActionType::UseHandToolCollectObject && kind != ActionType::UseHandToolDecomposeObject &&
           kind != ActionType::FetchObjectFromBiome;
}

std::vector<Recipe> Recipe::ReadAll(const zell::action::ActionDefinitionsT& definitions)
{
    std::vector<Recipe> recipes;
    for (const zell::action::ActionTypeUnion& action : definitions.definitions)
        switch (action.type)
        {
#define KIND(name)                                                                                                     \
    case ActionType::name: recipes.push_back(Read(action.type, *action.As##name())); break
            KIND(UseHandToolAgainstBiome);
            KIND(UseHandToolConvertObject);
            KIND(UseHandToolCollectObject);
            KIND(UseHandToolCombineObject);
            KIND(ConvertAndCollectObject);
            KIND(UseHandToolDecomposeObject);
            KIND(UseDualToolConvertObject);
            KIND(DepositAndHeatUpOverTime);
            KIND(FetchObjectFromBiome);
            KIND(UseHandToolCombineMultiple);
#undef KIND
            // The empty recipe holds the place, since a recipe is found by its position; leaving
            // it out would shift all that follow.
            default: recipes.emplace_back(); // nobody does these
        }
    return recipes;
}

} // namespace practice
