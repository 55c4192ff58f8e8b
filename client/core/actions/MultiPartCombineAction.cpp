/*
 * Decides whether an action with several ingredients can be done with two hands and a target, and
 * lists what it needs. The constructor drops invalid ingredients, so the other methods needn't
 * check for them. Match looks for the result container if one is named, then tries the target as
 * the ingredient and after that its contents. Hands, target and contents are counted by
 * MatchIngredients on a tally of its own, so a test uses nothing up.
 */
#include "client/core/actions/MultiPartCombineAction.h"

#include "client/core/actions/ObjectTests.h"
#include "client/core/definitions/IContainable.h"
#include "client/core/definitions/IContainer.h"
#include "client/core/text/StringManager.h"
#include "engine/base/Log.h"

using namespace engine;

namespace Data::Actions
{

MultiPartCombineAction::MultiPartCombineAction(MultiPartValues values) : ActionOf(std::move(values))
{
    // A part with an empty type or a negative amount becomes none; an amount of 0 is valid and
    // stays.
    for (auto* part : {&v.part1, &v.part2})
        if (*part && !(*part)->valid())
            part->reset();
    if (!std::all_of(v.ingredients->begin(), v.ingredients->end(), [](auto& i) { return i.valid(); }))
    {
        // The list is const and may be shared with other values, so a copy is filtered and put in
        // its place.
        auto valid = *v.ingredients;
        std::erase_if(valid, [](auto& i) { return !i.valid(); });
        v.ingredients = std::make_shared<std::vector<Ingredient>>(std::move(valid));
    }
}

uint32_t MultiPartCombineAction::part1Id() const { return v.part1 ? StringManager::StringId(v.part1->type) : 0; }
uint32_t MultiPartCombineAction::part2Id() const { return v.part2 ? StringManager::StringId(v.part2->type) : 0; }

std::vector<Ingredient> MultiPartCombineAction::GetHeldIngredients() const
{
    std::vector<Ingredient> held;
    for (auto* part : {&v.part1, &v.part2})
        if (*part)
            held.push_back(**part);
    return held;
}

std::vector<Ingredient> MultiPartCombineAction::IngredientsList() const
{
    std::vector<Ingredient> all = GetHeldIngredients();
    all.insert(all.end(), v.ingredients->begin(), v.ingredients->end());
    return all;
}

bool MultiPartCombineAction::HasAnyUnknown(const IKnowledge& service) const
{
    // Ids of 0 can go in, because IsItemUnknown never reports them as unknown.
    std::vector<uint32_t> ids{v.toolId, v.targetId, v.productId, v.result_env};
    for (const Ingredient& ingredient : IngredientsList())
        ids.push_back(StringManager::StringId(ingredient.type));
    return std::any_of(ids.begin(), ids.end(), [&](uint32_t id) { return IsItemUnknown(service, id); });
}

// --- Matching

bool MultiPartCombineAction::Match(const IObject* mainHand, const IObject* offhand, const IObject* target) const
{
    return (!v.result_env || HasResultEnv(target)) &&
           (MatchSingle(mainHand, offhand, target) || MatchInside(mainHand, offhand, target));
}

bool MultiPartCombineAction::MatchSingle(const IObject* mainHand, const IObject* offhand, const IObject* target) const
{
    // Like MatchInside, this needs a target even when the action has no ingredients.
    return target && MatchHeld(mainHand, offhand) && MatchSingleTarget(target);
}

bool MultiPartCombineAction::MatchInside(const IObject* mainHand, const IObject* offhand, const IObject* target) const
{
    return AsContainer(target) && MatchHeld(mainHand, offhand) && MatchTargets(target);
}

bool MultiPartCombineAction::HasResultEnv(const IObject* target) const
{
    const IContainer* container = AsContainer(target);
    if (!container)
    {
        Log::Information("Target is not a container, so result_env cannot be found");
        return false;
    }
    // Only what items() lists is searched, not what lies in those items, and the full name must be
    // equal; a category won't do.
    for (IContainable* item : container->items())
        if (auto* object = dynamic_cast<const IObject*>(item);
            IsEmptyContainer(object) && object->fullName() == StringManager::GetString(v.result_env))
            return true;
    Log::Information("Result env specified but was not found");
    return false;
}

// A bowl of water in the hand stands for the water.
static const IObject* ContentOrSelf(const IObject* held)
{
    const IContainer* container = AsContainer(held);
    ContentType content = container ? container->CurrentContentType() : ContentType::Empty;
    if (content != ContentType::Grain && content != ContentType::Liquid)
        return held;
    return dynamic_cast<const IObject*>(container->FirstItem(false));
}

bool MultiPartCombineAction::MatchHeld(const IObject* mainHand, const IObject* offhand) const
{
    // The erase below relies on this order: main hand at 0, offhand at 1. Empty hands stay in as
    // null and are skipped in the count.
    std::vector<const IObject*> supply{ContentOrSelf(mainHand), ContentOrSelf(offhand)};
    if (v.toolId)
    {
        bool inMainHand = Matches(mainHand, v.toolId);
        const IObject* tool = inMainHand ? mainHand : offhand;
        if (!Matches(tool, v.toolId) || !CanBeUsedWhereItIs(tool))
            return false;
        // The tool can't be used up as well: if tool and part are both a knife, each hand must
        // hold one.
        supply.erase(supply.begin() + (inMainHand ? 0 : 1));
    }
    return MatchIngredients(supply, GetHeldIngredients());
}

bool MultiPartCombineAction::MatchSingleTarget(const IObject* target) const
{
    // Without ingredients any target will do, whatever targetId says. Otherwise this one object
    // supplies every ingredient from its own count: if it fits both an ingredient of 3 and one of
    // 2, a stack of 5 is enough and one of 4 is not.
    return v.ingredients->empty() ||
           ((!v.targetId || Matches(target, v.targetId)) && MatchIngredients(std::array{target}, *v.ingredients));
}

static std::vector<const IObject*> ContentsOf(const IContainer& container)
{
    std::vector<const IObject*> contents;
    for (IContainable* item : container.contained_items())
        contents.push_back(dynamic_cast<const IObject*>(item));
    return contents;
}

bool MultiPartCombineAction::MatchTargets(const IObject* target) const
{
    if (v.ingredients->empty())
        return true;
    if (!IsFilledContainer(target) || (v.targetId && !Matches(target, v.targetId)))
        return false;

    // One level is opened: a filled bowl in the target is replaced by its contents, an empty one
    // counts as itself. A filled container within that bowl supplies nothing.
    std::vector<const IObject*> supply;
    for (const IObject* item : ContentsOf(*AsContainer(target)))
        if (IsFilledContainer(item))
        {
            auto inner = ContentsOf(*AsContainer(item));
            supply.insert(supply.end(), inner.begin(), inner.end());
        }
        else
            supply.push_back(item);
    return MatchIngredients(supply, *v.ingredients);
}

bool MatchIngredients(std::span<const IObject* const> objects, std::vector<Ingredient> required)
{
    std::vector<std::pair<const IObject*, int>> available;
    for (const IObject* object : objects)
        if (object && !IsFilledContainer(object))
            available.emplace_back(object, GetCount(*object));
    // With nothing to take from, even an ingredient with an amount of 0 fails.
    if (available.empty())
        return required.empty();

    // Takes from the last object first. If 6 are needed from stacks of 5 and 2, the 2 go first,
    // then 4 of the 5, and 1 is left for the next ingredient. An amount of 0 takes nothing but
    // still needs a matching object with some left.
    auto supplied = [&](const Ingredient& ingredient)
    {
        int missing = ingredient.amount;
        for (auto supply = available.rbegin(); supply != available.rend(); ++supply)
        {
            auto& [object, amount] = *supply;
            if (amount == 0 || !Matches(object, ingredient.type))
                continue;
            int used = std::min(amount, missing);
            amount -= used;
            missing -= used;
            if (missing == 0)
                return true;
        }
        return false;
    };
    // What an ingredient takes isn't given back, so where an object fits two of them, the later
    // one in the list is served first.
    return std::all_of(required.rbegin(), required.rend(), supplied);
}

} // namespace Data::Actions
