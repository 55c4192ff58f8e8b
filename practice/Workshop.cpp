/*
 * Lets a person carry out a recipe on a thing or a tile. Make checks the recipe, the target, the
 * reach, the stamina, the hands and the room, in that order, and leaves the world as it is until
 * all of them are met. Then it takes the stamina and hands on to dyeing, to heating or, for costly
 * recipes, to a building site that has to be finished before Carry brings the result. A good
 * answer with made still null means that something was dyed, put on the fire or built a little
 * further.
 */
#include "practice/Workshop.h"

#include "practice/Island.h"

namespace practice
{

using zell::action::ActionType;

static constexpr float greatWork = 15;   // from this cost on a work takes several goes
static constexpr float workOfOneGo = 5;  // of its cost
static constexpr double patience = 600;  // seconds until a site that nobody works on falls apart
static constexpr double heatingTime = 2; // seconds for each unit of cost

Workshop::Error Workshop::Make(Thing& self, int number, Id targetId)
{
    made = nullptr;
    broke = false;
    // The range is checked before the cast, which would turn -1 into a huge index. A recipe of
    // kind NONE counts as missing.
    if (number < 0 || number >= int(recipes.size()) || recipes[size_t(number)].kind == ActionType::NONE)
        return Error::general_error;
    const Recipe& recipe = recipes[size_t(number)];
    Thing* target = world.Find(targetId);
    auto ground = IdentifierUtils::Decode(targetId);
    if (!target && !ground)
        return Error::general_error;
    TilePosition tile = ground ? *ground : world.PlaceOf(*target);
    bool moves = world.Find(self.parent) || (target && target->walk); // and is perhaps a step away from where it was
    // A range of 0 or 1 reaches the neighbouring tiles. For a rider or a walking target it is one
    // tile more, so range 1 then reaches 2.
    if (Distance(tile, world.PlaceOf(self)) > std::max(recipe.range, 1) + moves)
        return Error::not_in_range;
    if (self.person->stamina < 1)
        return Error::lack_of_stamina;

    if (target)
        target = WhatIsMeant(target, recipe.target);
    bool fits = ground ? std::count(recipe.biomes.begin(), recipe.biomes.end(), Island::BiomeAt(tile)) > 0
                       : target && !recipe.target.empty() && target->stack >= recipe.targetCount;
    auto held = FindHeld(self, recipe, target);
    bool takes = recipe.kind == ActionType::UseHandToolCollectObject;
    if (!fits || !held || (takes && target->source < 1))
        return Error::general_error;
    if (!HasRoom(recipe, target, tile))
        return Error::no_available_tile;

    // Half the cost, but at most half of one go: cost 3 takes 1.5 stamina, cost 40 takes 2.5 at
    // every go. Stamina stops at 0, while staminaUsed counts the full effort.
    const float effort = std::min(recipe.cost, workOfOneGo) / 2;
    self.person->stamina = std::max(0.0f, self.person->stamina - effort);
    self.person->staminaUsed += effort;
    if (recipe.dyes)
        return Dye(*target, *held->part1);
    if (recipe.kind == ActionType::DepositAndHeatUpOverTime)
        return Heat(recipe, *held->part1, *target);
    // Below a cost of 15 no site is asked for. Otherwise every go but the last ends here, so tools
    // and parts, which Carry uses, stay whole until the site is finished.
    if (recipe.cost >= greatWork && !FinishSite(number, targetId, tile))
        return Error::none;
    Carry(recipe, self, *held, target, tile);
    made = world.catalogue.Find(recipe.result);
    madeCount = recipe.resultStack;
    return broke ? Error::tool_broken : Error::none;
}

// --- What there is

// The thing itself or, as with a bowl of water, the only thing in it.
Thing* Workshop::WhatIsMeant(Thing* thing, const std::string& name)
{
    for (Thing* meant : {thing, &hands.Content(*thing)})
        if (world.catalogue.Matches(*meant->type, name))
            return meant;
    return nullptr;
}

std::optional<Workshop::Held> Workshop::FindHeld(const Thing& self, const Recipe& recipe, const Thing* target)
{
    // An empty hand has id 0, which finds nothing, as things are numbered from 1001. The target is
    // left out, so it can't be its own tool.
    std::vector<Thing*> inHands;
    for (Id id : self.person->hands)
        if (Thing* thing = world.Find(id); thing && thing != target)
            inHands.push_back(thing);

    // Finds the thing for one entry of the recipe and takes it off the list, so one stone can't be
    // both tool and part. An entry without a name needs nothing and succeeds with its place left
    // null.
    auto take = [&](const std::string& name, int count, Thing*& place)
    {
        for (Thing* thing : inHands)
            if (Thing* meant = name.empty() ? nullptr : WhatIsMeant(thing, name); meant && meant->stack >= count)
            {
                place = meant;
                // The loop must end here: erasing has made its iterators invalid.
                std::erase(inHands, thing);
                return true;
            }
        return name.empty();
    };
    Held held;
    bool all = take(recipe.tool, 1, held.tool) && take(recipe.tool2, 1, held.tool2) &&
               take(recipe.part1, recipe.count1, held.part1) && take(recipe.part2, recipe.count2, held.part2) &&
               take(recipe.container, 1, held.container) && (!held.container || held.container->contents.empty());
    if (recipe.kind == ActionType::FetchObjectFromBiome) // any container for such a thing will do
    {
        const Type& fluid = *world.catalogue.Find(recipe.result);
        auto holds = [&](Thing* thing)
        {
            Thing& content = hands.Content(*thing);
            auto& contents = thing->type->contents;
            return std::count(contents.begin(), contents.end(), fluid.content) &&
                   (thing->contents.empty() || content.type == &fluid);
        };
        auto found = std::find_if(inHands.begin(), inHands.end(), holds);
        held.container = found == inHands.end() ? nullptr : *found;
        all = held.container != nullptr;
    }
    return all ? std::optional(held) : std::nullopt;
}

// Whether the place of what will stand or lie there is free, or the target's own.
bool Workshop::HasRoom(const Recipe& recipe, const Thing* target, TilePosition tile)
{
    const Type* result = world.catalogue.Find(recipe.result);
    if (!result || result->holdable || result->isFluid())
        return true;
    Thing* there = world.At(tile, result->layer);
    return !there || there == target;
}

// --- Great works

// One more go on the site, which is made for the first one and falls apart when nobody comes back.
bool Workshop::FinishSite(int number, Id target, TilePosition tile)
{
    // A site belongs to one target and one recipe, so different works on the same target grow
    // apart, and whoever comes along can add to it.
    Thing* site = nullptr;
    world.ForEach(
        [&](Thing& thing)
        {
            if (thing.attached == target && thing.recipe == number)
                site = &thing;
        });
    if (!site)
    {
        site = &world.Add(*world.catalogue.Find("building_site"), IdentifierUtils::Encode(tile));
        site->attached = target;
        site->recipe = number;
    }
    // Cost 15 adds a third at each go and takes three, cost 16 adds 0.3125 and takes four. The
    // bound below is not 1, because such sums can end just under it.
    site->progress += workOfOneGo / recipes[size_t(number)].cost;
    site->secondsLeft = patience;
    world.Touch(*site);
    if (site->progress < 0.999f)
        return false;
    world.Remove(*site);
    return true;
}

// --- Making

void Workshop::Carry(const Recipe& recipe, Thing& self, Held held, Thing* target, TilePosition tile)
{
    const Type* result = world.catalogue.Find(recipe.result);
    Wear(held.tool, recipe.wear);
    Wear(held.tool2, recipe.wear);
    if (held.part1)
        hands.Use(*held.part1, recipe.count1);
    if (held.part2)
        hands.Use(*held.part2, recipe.count2);

    if (recipe.kind == ActionType::UseHandToolCollectObject)
    {
        target->source--;
        world.Touch(*target);
        Give(self, *result, recipe.resultStack);
    }
    else if (held.container)
    {
        if (target)
            Leave(*target, recipe);
        Fill(*held.container, *result, recipe.resultVolume);
    }
    else if (recipe.kind == ActionType::UseHandToolDecomposeObject)
    {
        Leave(*target, recipe);
        Give(self, *result, recipe.resultStack);
    }
    else if (!target)
        world.Add(*result, result->holdable ? world.GroundNear(tile) : IdentifierUtils::Encode(tile));
    else if (result->isFluid()) // the soup is as much as its water was
    {
        // Read first, since Become may remove the target and return another thing.
        int volume = target->stack;
        world.Become(*target, *result).stack = volume;
    }
    else if (target->stack == recipe.targetCount)
        world.Become(*target, *result).stack = recipe.resultStack;
    else
    {
        hands.Use(*target, recipe.targetCount);
        Give(self, *result, recipe.resultStack);
    }
}

// Food and clay stay in the fire until they are done. Soup does in its bowl.
Workshop::Error Workshop::Heat(const Recipe& recipe, Thing& part, Thing& fire)
{
    if (!fire.contents.empty())
        return Error::no_available_tile;
    Thing* heated = &part;
    // A fluid can't go without its vessel, so the bowl, its parent, is moved to the fire and the
    // fluid inside gets the timer. Of anything else a single new piece is laid there.
    if (part.type->isFluid())
        world.Put(*world.Find(part.parent), fire.id);
    else
    {
        heated = &world.Add(*part.type, fire.id);
        heated->stack = 1;
        hands.Use(part);
    }
    // Set only after Add, which gives a new thing the next state and time of its own type. Put
    // later knows by a next that isn't the type's that something leaves the fire. Cost 10 takes 20
    // seconds.
    heated->next = world.catalogue.Find(recipe.result);
    heated->secondsLeft = heatingTime * double(recipe.cost);
    return Error::none;
}

Workshop::Error Workshop::Dye(Thing& target, Thing& dye)
{
    // Cloth has eight coats, one over the other. What is painted has a mixture of five colours, in its count.
    const Nature& nature = world.catalogue.nature;
    const bool isPainted = nature.painted.contains(target.type->object());
    const auto& colours = isPainted ? nature.paints : nature.dyes;
    // Eight layers of 4 bits or five of 6, both within the 32 bits of the mixture, the first
    // colour lowest. Colour 3 and then 5 on cloth give 5 << 4 | 3, which is 83.
    const int layers = isPainted ? 5 : 8, bits = isPainted ? 6 : 4;
    uint32_t mixture = isPainted ? uint32_t(target.source) : target.colours;
    if (isPainted && target.source == target.type->source) // as it was made
        mixture = 0;

    auto colour = colours.find(dye.type->name);
    int layer = 0;
    // The first layer whose bits are all zero is free. The bound is tested before the shift, which
    // after eight coats would be by 32 bits and undefined.
    while (layer < layers && mixture >> bits * layer & ((1u << bits) - 1))
        layer++;
    if (layer == layers || colour == colours.end())
        return Error::color_saturated;
    mixture |= uint32_t(colour->second) << bits * layer;
    if (isPainted)
        target.source = int(mixture);
    else
        target.colours = mixture;
    world.Touch(target);
    hands.Use(dye);
    return Error::none;
}

// Whatever is in there already is the same fluid, as FindHeld has seen to. The volume replaces the
// old one instead of adding to it, and 0 means up to the capacity.
void Workshop::Fill(Thing& container, const Type& content, int volume)
{
    Thing& there = container.contents.empty() ? world.Add(content, container.id) : hands.Content(container);
    if (content.isFluid())
        there.stack = volume ? volume : container.type->capacity;
    world.Touch(there);
}

// Into the hands, or before the feet: behind them nobody would find it.
void Workshop::Give(Thing& self, const Type& type, int stack)
{
    Thing& given = world.Add(type, world.GroundNear(world.PlaceOf(self) - TilePosition(0, 1)));
    given.stack = stack;
    hands.Take(self, given);
}

// Without a remain the target is used. With a remain of its own type it stays as it is, count
// included, and otherwise it becomes the remain.
void Workshop::Leave(Thing& target, const Recipe& recipe)
{
    const Type* left = world.catalogue.Find(recipe.remain);
    if (!left)
        hands.Use(target);
    else if (left != target.type)
        world.Become(target, *left).stack = recipe.remainStack;
}

void Workshop::Wear(Thing* tool, int wear)
{
    // Durability 0 in the type means that it doesn't wear out.
    if (!tool || tool->type->durability == 0)
        return;
    tool->durability -= wear;
    if (tool->durability > 0)
        world.Touch(*tool);
    else
    {
        world.Remove(*tool);
        broke = true;
    }
}

} // namespace practice
