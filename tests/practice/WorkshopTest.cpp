/*
 * Plays one person through making, holding, pouring and wearing things in the practice world. The
 * fixture builds a new world from the built content for each test; hands and workshop act on that
 * same world, so whatever a helper lays down is there for both. A test sets the scene with the
 * helpers, calls one of the two, and reads the outcome from the returned error, the person's slots
 * or the things in the world.
 */
#include "practice/Workshop.h"
#include "practice/Island.h"

#include <gtest/gtest.h>

using namespace practice;
using Error = zell::servermsg::EActionError;

// Somebody on the island, and what lies around.
struct Work : testing::Test
{
    // Gives back the world's own thing, not a copy, and tests keep such references while they add
    // more things, so adding must not move the ones already there. The name has to be in the
    // catalogue, as the result of Find is used without a check.
    Thing& lay(const std::string& name, int stack = 1)
    {
        Thing& thing = world.Add(*catalogue.Find(name), world.GroundNear(world.PlaceOf(smith)));
        thing.stack = stack;
        return thing;
    }
    // What can't be held lies in something that can.
    Thing& hold(size_t hand, const Type& type, int stack = 1)
    {
        // A fluid goes into a pot, and anything else that can't be held goes onto a shovel. The
        // caller then gets the holder and not the type asked for: hold(0, "water", 500) returns
        // the pot.
        const char* holder = type.isFluid() ? "pot" : type.holdable ? nullptr : "shovel";
        Thing& held = holder ? lay(holder) : lay(type.name, stack);
        // The world's record of where the thing is and the person's slot are set separately and
        // must agree. Writing the slot directly passes by PickUp, so nothing held before is put
        // down first.
        world.Put(held, smith.id);
        smith.person->hands[hand] = held.id;
        // At least 100 goes into a holder, so a recipe that names a count of 1 still finds plenty,
        // while 500 stays 500.
        if (holder)
            world.Add(type, held.id).stack = std::max(stack, 100);
        return held;
    }
    Thing& hold(size_t hand, const char* name, int stack = 1) { return hold(hand, *catalogue.Find(name), stack); }
    void emptyHands()
    {
        for (Id hand : smith.person->hands)
            if (Thing* thing = world.Find(hand))
                world.Remove(*thing);
    }
    // Takes a name or a category, as Matches decides. Kinds are tried in the order listed, so a
    // plain object wins over a container or an animal that matches too.
    const Type& any(const std::string& nameOrCategory)
    {
        for (auto kind : {Kind::GenericObjectDef, Kind::GenericContainerDef, Kind::GenericHeatStationDef,
                 Kind::GenericFluidDef, Kind::GenericHolderDef, Kind::AnimalDef, Kind::TribeAccessorDef})
            if (auto* type =
                    catalogue.FirstOf(kind, [&](const Type& type) { return catalogue.Matches(type, nameOrCategory); }))
                return *type;
        throw std::invalid_argument("nothing is a " + nameOrCategory);
    }
    // Adds up stacks rather than things: piles of 3 and 2 count as 5.
    int count(const std::string& name)
    {
        int all = 0;
        world.ForEach([&](Thing& thing) { all += thing.type->name == name ? thing.stack : 0; });
        return all;
    }
    // Reads like "pot:water" when the held thing has a content, and is empty when the slot's id
    // finds nothing.
    std::string heldNow(size_t hand = 0)
    {
        Thing* held = world.Find(smith.person->hands[hand]);
        return held ? held->type->name + (held->contents.empty() ? "" : ":" + hands.Content(*held).type->name) : "";
    }

    // Members are built from top to bottom, and each of those below needs one or more above it, so
    // their order must stay.
    Catalogue catalogue{BUILT_CONTENT "/content"};
    World world{catalogue, {}};
    Hands hands{world};
    Workshop workshop{world, hands};
    Thing& smith = world.Birth({0, 0});
};

// Whatever the packaged actions promise comes true, with the first things that do for each.
TEST_F(Work, EveryPackagedActionCanBeDone)
{
    for (int number = 0; number < int(catalogue.recipes.size()); number++)
    {
        const Recipe& recipe = catalogue.recipes[size_t(number)];
        if (recipe.kind == zell::action::ActionType::NONE)
            continue;
        SCOPED_TRACE(fmt::format("action {}, which makes {}", number, recipe.result));
        emptyHands();
        size_t hand = 0;
        // An ingredient without a name uses up no hand: with tool and part1 given but tool2 empty,
        // the two land in hands 0 and 1.
        for (auto& [name, stack] : {std::pair(recipe.tool, 1), {recipe.tool2, 1}, {recipe.part1, recipe.count1},
                 {recipe.part2, recipe.count2}, {recipe.container, 1}})
            if (!name.empty())
                hold(hand++, any(name), stack);
        if (recipe.kind == zell::action::ActionType::FetchObjectFromBiome)
            hold(0, "bucket");

        Id target = 0;
        if (recipe.target.empty())
        {
            TilePosition tile(0, 0);
            // Walks row by row until a tile has one of the wanted biomes and nothing on it. The
            // first row starts at x = 0; after x = 60 the step of (-120, 1) leads to x = -60 in
            // the next row.
            while (!std::count(recipe.biomes.begin(), recipe.biomes.end(), Island::BiomeAt(tile)) || world.At(tile) ||
                   world.At(tile, "floor") || world.At(tile, "wall_h"))
                tile += tile.x < 60 ? TilePosition(1, 0) : TilePosition(-120, 1);
            target = IdentifierUtils::Encode(tile);
            // The smith goes to the tile himself, because Make answers not_in_range for a target
            // too far off.
            world.Put(smith, target);
        }
        else if (const Type& type = any(recipe.target); type.isFluid())
        {
            // A fluid is aimed at through the pot that holds it, so the pot's id becomes the
            // target.
            Thing& pot = lay("pot");
            world.Add(type, pot.id).stack = recipe.targetCount;
            target = pot.id;
        }
        else
            target = lay(type.name, std::max(recipe.targetCount, type.stack)).id;

        const std::string made = catalogue.Find(recipe.result)->name;
        // Counted after the ingredients are laid, since they or the leavings of earlier recipes
        // may be of the made type already.
        int before = count(made);
        // Some actions change the target's look instead of making a thing. For a painted type the
        // sign is a source that differs from its type's, for others it is the colours. A target
        // that is gone gives 0, so then the count has to prove success.
        auto colour = [&]
        {
            const Thing* thing = world.Find(target);
            bool isPainted = thing && catalogue.nature.painted.contains(thing->type->object());
            return thing ? isPainted ? uint32_t(thing->source != thing->type->source) : thing->colours : 0;
        };
        // The result may take several goes or some time, so there are up to four, but every go
        // must itself return none.
        for (int go = 0; go < 4 && count(made) <= before && !colour(); go++)
        {
            // Without this a later go could end in lack_of_stamina.
            smith.person->stamina = smith.person->maxStamina;
            ASSERT_EQ(workshop.Make(smith, number, target), Error::none);
            world.Age(30); // in the fire
        }
        EXPECT_TRUE(count(made) > before || colour());
        // A recipe done in a biome may have led the smith far away, and lay puts the next things
        // near him.
        world.Put(smith, world.GroundNear({0, 0}));
    }
}

TEST_F(Work, ActionsForMoreThanTwoHandsAreNamed)
{
    // The first three each join a thing for both hands with another one: log with hammer, cart
    // with stick, pot with knife. The other four can be done, as a target lies on the ground and
    // takes no hand.
    catalogue.recipes = {
        {.tool = "hammer", .part1 = "log", .result = "chest"},
        {.tool = "cart", .part1 = "stick", .target = "log", .result = "bed"},
        {.tool = "knife", .target = "wheat", .result = "grain", .container = "pot"},
        {.part1 = "log", .target = "log", .result = "chest"}, // in both hands, and on the ground
        {.tool = "hammer", .part1 = "stick", .target = "log", .result = "stool"},
        {.tool = "hammer", .part1 = "fuel", .result = "fence"},                         // it need not be a log
        {.tool = "knife", .target = "wheat", .result = "grain", .container = "vessel"}, // nor a pot
    };
    auto faults = catalogue.FaultsOfActions();
    ASSERT_EQ(faults.size(), 3u);
    EXPECT_EQ(
        faults[0], "action 0, which makes chest, can't be done: log takes both hands, but it wants hammer and log");
    EXPECT_TRUE(faults[1].starts_with("action 1, which makes bed, can't be done: cart "));
    EXPECT_TRUE(faults[2].starts_with("action 2, which makes grain, can't be done: pot "));
}

TEST_F(Work, RefusesWhatIsNotThere)
{
    auto find = [&](const std::string& result)
    {
        auto found = std::find_if(
            catalogue.recipes.begin(), catalogue.recipes.end(), [&](auto& recipe) { return recipe.result == result; });
        return int(found - catalogue.recipes.begin());
    };
    Id stone = lay("stone").id, tree = lay("tree_oak").id;
    EXPECT_EQ(workshop.Make(smith, find("stone.sharp"), stone), Error::general_error); // nothing to strike with
    EXPECT_EQ(workshop.Make(smith, find("log"), IdentifierUtils::Encode({50, 50})), Error::not_in_range);
    EXPECT_EQ(workshop.Make(smith, 10'000, tree), Error::general_error);
    // Taken away last, so that none of the refusals above can come from tiredness.
    smith.person->stamina = 0;
    EXPECT_EQ(workshop.Make(smith, find("branch"), tree), Error::lack_of_stamina);
}

TEST_F(Work, NobodyIsWalledInByWhatIsBuiltWhereHeStands)
{
    const TilePosition place = world.PlaceOf(smith);
    world.Add(any("hut"), IdentifierUtils::Encode(place));
    // A moment passes before looking, because the way out need not come in the same instant as the
    // hut.
    world.Pass(0.1);
    EXPECT_NE(world.PlaceOf(smith), place);
    EXPECT_TRUE(world.CanWalk(world.PlaceOf(smith)));
}

TEST_F(Work, HandsTakeFillPourAndSwap)
{
    Thing &berries = lay("berries", 5), &stone = lay("stone"), &log = lay("log"), &basket = lay("basket");
    EXPECT_EQ(hands.TakeOut(smith, berries), Error::none); // one of them
    EXPECT_EQ(hands.TakeOut(smith, berries), Error::none); // onto the first
    EXPECT_EQ(world.Find(smith.person->hands[0])->stack, 2);
    EXPECT_EQ(berries.stack, 3);
    EXPECT_EQ(hands.PickUp(smith, stone), Error::none);
    EXPECT_EQ(hands.PickUp(smith, log), Error::none); // needs both hands
    EXPECT_EQ(heldNow(0), "log");
    EXPECT_EQ(heldNow(1), "");
    EXPECT_EQ(hands.PickUp(smith, basket), Error::none);
    EXPECT_EQ(heldNow(0), "basket");
    EXPECT_EQ(hands.PutInto(smith, basket, basket), Error::no_available_tile);

    emptyHands();
    Thing &pot = hold(0, "water", 500), &bowl = lay("bowl"), &cart = lay("cart");
    EXPECT_EQ(hands.PutInto(smith, pot, bowl), Error::none);
    EXPECT_EQ(hands.Content(bowl).stack, 100);
    EXPECT_EQ(hands.Content(pot).stack, 400);
    // The pot is dropped before the next hold, which would overwrite its slot without letting go
    // of it.
    EXPECT_EQ(hands.Drop(smith, pot, {0, 0}), Error::none);
    Thing& full = hold(0, "basket");
    world.Add(*catalogue.Find("stone"), full.id);
    EXPECT_EQ(hands.PutInto(smith, full, cart), Error::none);
    // The cart's own list names just the basket, while HeldBy also reaches the stone inside it,
    // which makes two.
    EXPECT_EQ(cart.contents, std::vector{full.id});
    EXPECT_EQ(world.HeldBy(cart).size(), 2u);
}

TEST_F(Work, WoundsHealAndClothesAreSwapped)
{
    world.Wound(smith, "wolf");
    Thing& bandage = hold(0, "bandage");
    EXPECT_EQ(hands.Feed(bandage, smith), Error::none);
    EXPECT_TRUE(smith.person->wounds.empty());
    EXPECT_EQ(smith.person->bandages, 1);

    Thing &hat = hold(0, "hat_straw"), &cap = hold(1, "cap_fur"), &chest = lay("chest");
    hands.Wear(smith, hat);
    // Both go on the same place, clothes[0], so putting on the cap sends the hat back to the hand.
    hands.Wear(smith, cap);
    EXPECT_EQ(smith.person->clothes[0], cap.id);
    EXPECT_EQ(heldNow(), "hat_straw");
    hands.PutInto(smith, hat, chest);
    hands.SwapClothes(smith, chest);
    EXPECT_EQ(smith.person->clothes[0], hat.id);
    EXPECT_EQ(chest.contents, std::vector{cap.id});
}
