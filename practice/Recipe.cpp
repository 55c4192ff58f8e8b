#include "practice/Recipe.h"

#include "practice/Island.h"

namespace practice
{

using zell::action::ActionType;
using zell::servermsg::EActionError;

// --- Reading

// Each kind of action has some of these fields and not others.
#define READ(field, target)                                                                                            \
    if constexpr (requires { action.field; })                                                                          \
    recipe.target = action.field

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
    READ(wear, wear);
    READ(cost, cost);
    READ(range, range);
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
            recipe.tool = action.source;
        }
        else
            recipe.part1 = std::exchange(recipe.target, action.source); // what is held goes to the source
    }
    recipe.resultStack = std::max(recipe.resultStack, 1);
    recipe.wear = std::max(recipe.wear, 1);
    return recipe;
}

#undef READ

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
            default: recipes.emplace_back(); // nobody does these
        }
    return recipes;
}

// --- Making

static bool IsFluid(const Thing& thing) { return thing.type->kind == Kind::GenericFluidDef; }

EActionError Workshop::Make(Thing& self, int number, Id target)
{
    if (number < 0 || number >= int(recipes.size()) || recipes[size_t(number)].kind == ActionType::NONE)
        return EActionError::general_error;
    const Recipe& recipe = recipes[size_t(number)];
    Thing* thing = world.Find(target);
    auto ground = IdentifierUtils::Decode(target);
    if (!thing && !ground)
        return EActionError::general_error;

    TilePosition tile = ground ? *ground : world.PlaceOf(*thing), way = tile - world.PlaceOf(self);
    if (std::max(std::abs(way.x), std::abs(way.y)) > std::max(recipe.range, 1))
        return EActionError::not_in_range;
    if (self.person->stamina < 1)
        return EActionError::lack_of_stamina;

    if (thing)
        thing = WhatIsMeant(thing, recipe.target);
    bool fits = !ground ? thing && !recipe.target.empty() && (IsFluid(*thing) || thing->stack >= recipe.targetCount)
                        : std::count(recipe.biomes.begin(), recipe.biomes.end(), Island::BiomeAt(tile)) > 0;
    auto held = FindHeld(self, recipe, thing);
    if (!fits || !held)
        return EActionError::general_error;
    bool takes = recipe.kind == ActionType::UseHandToolCollectObject;
    if (takes && thing->source < 1)
        return EActionError::general_error;

    self.person->stamina = std::max(0.0f, self.person->stamina - recipe.cost / 2);
    Carry(recipe, self, *held, thing, tile);
    made = world.catalogue.Find(recipe.result);
    madeCount = recipe.resultStack;
    return EActionError::none;
}

// The thing itself or, as with a bowl of water, the only thing in it.
Thing* Workshop::WhatIsMeant(Thing* thing, const std::string& name)
{
    if (world.catalogue.Matches(*thing->type, name))
        return thing;
    Thing* content = thing->contents.size() == 1 ? world.Find(thing->contents[0]) : nullptr;
    return content && world.catalogue.Matches(*content->type, name) ? content : nullptr;
}

std::optional<Workshop::Held> Workshop::FindHeld(const Thing& self, const Recipe& recipe, const Thing* target)
{
    std::vector<Thing*> hands;
    for (Id id : self.person->hands)
        if (Thing* thing = world.Find(id); thing && thing != target)
            hands.push_back(thing);

    Held held;
    auto take = [&](const std::string& name, int count, Thing*& place)
    {
        if (name.empty())
            return true;
        auto found = std::find_if(hands.begin(), hands.end(),
            [&](Thing* thing)
            {
                Thing* meant = WhatIsMeant(thing, name);
                return meant && meant->stack >= count;
            });
        if (found == hands.end())
            return false;
        place = WhatIsMeant(*found, name);
        hands.erase(found);
        return true;
    };
    bool all = take(recipe.tool, 1, held.tool) && take(recipe.tool2, 1, held.tool2) &&
               take(recipe.part1, recipe.count1, held.part1) && take(recipe.part2, recipe.count2, held.part2) &&
               take(recipe.container, 1, held.container) && !(held.container && !held.container->contents.empty());
    if (recipe.kind == ActionType::FetchObjectFromBiome) // any container will do
    {
        auto found = std::find_if(hands.begin(), hands.end(),
            [](Thing* thing) { return thing->type->maxContents > int(thing->contents.size()); });
        all = all && found != hands.end();
        held.container = all ? *found : nullptr;
    }
    return all ? std::optional(held) : std::nullopt;
}

// Everything is there: carries the recipe out.
void Workshop::Carry(const Recipe& recipe, Thing& self, Held held, Thing* target, TilePosition tile)
{
    const Type* result = world.catalogue.Find(recipe.result);
    if (result && result->kind == Kind::GenericFluidDef && !held.container) // soup stays where its water was
        for (Thing* used : {held.part1, target})
            if (used && IsFluid(*used))
                held.container = world.Find(used->parent);
    Wear(held.tool, recipe.wear);
    Wear(held.tool2, recipe.wear);
    Use(held.part1, recipe.count1);
    Use(held.part2, recipe.count2);

    if (held.container && result)
    {
        if (target && recipe.kind != ActionType::DepositAndHeatUpOverTime)
            Leave(*target, recipe.remain);
        Fill(*held.container, *result);
    }
    else if (recipe.kind == ActionType::UseHandToolCollectObject)
    {
        target->source--;
        world.Touch(*target);
        Give(self, recipe.result, recipe.resultStack);
        if (const Type* remain = world.catalogue.Find(recipe.remain); remain && target->source == 0)
            world.Become(*target, *remain);
    }
    else if (recipe.kind == ActionType::UseHandToolDecomposeObject)
    {
        Leave(*target, recipe.remain);
        Give(self, recipe.result, recipe.resultStack);
    }
    else if (recipe.kind == ActionType::DepositAndHeatUpOverTime) // the fire stays
        Give(self, recipe.result, recipe.resultStack);
    else if (target && result && target->stack == recipe.targetCount && IdentifierUtils::Decode(target->parent))
        world.Become(*target, *result).stack = recipe.resultStack;
    else if (target)
    {
        Use(target, recipe.targetCount);
        Give(self, recipe.result, recipe.resultStack);
    }
    else if (result)
        world.Add(*result, world.GroundNear(tile));
}

void Workshop::Leave(Thing& target, const std::string& remain)
{
    const Type* left = world.catalogue.Find(remain);
    if (!left)
        Use(&target);
    else if (left != target.type)
        world.Become(target, *left);
}

void Workshop::Fill(Thing& container, const Type& content)
{
    container.contents.push_back(world.Add(content, container.id).id);
    world.Touch(container);
}

void Workshop::Use(Thing* thing, int count)
{
    if (!thing)
        return;
    thing->stack -= count;
    if (thing->stack > 0)
        world.Touch(*thing);
    else
        world.Remove(*thing);
}

void Workshop::Wear(Thing* tool, int wear)
{
    if (!tool || tool->type->durability == 0)
        return;
    tool->durability -= wear;
    if (tool->durability > 0)
        world.Touch(*tool);
    else
        world.Remove(*tool);
}

void Workshop::Give(Thing& self, const std::string& name, int stack)
{
    const Type* type = world.catalogue.Find(name);
    if (!type)
        return;
    for (Id& hand : self.person->hands)
        if (Thing* thing = world.Find(hand); thing && thing->type == type && thing->stack + stack <= type->maxStack)
        {
            thing->stack += stack;
            return world.Touch(*thing);
        }
    for (Id& hand : self.person->hands)
        if (!hand && type->holdable)
        {
            Thing& made = world.Add(*type, self.id);
            made.stack = stack;
            hand = made.id;
            return;
        }
    world.Add(*type, world.GroundNear(world.PlaceOf(self))).stack = stack;
}

} // namespace practice
