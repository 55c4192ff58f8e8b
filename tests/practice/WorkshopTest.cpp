#include "practice/Recipe.h"

#include <gtest/gtest.h>

using namespace practice;
using Error = zell::servermsg::EActionError;

// From bare hands to an axe and a felled tree, by the packaged actions.
TEST(Workshop, MakesAnAxeOfWhatTheIslandHas)
{
    Catalogue catalogue(BUILT_CONTENT "/content");
    World world(catalogue, {});
    Workshop workshop(world);
    Thing& smith = world.Birth({0, 0});
    auto& hands = smith.person->hands;
    TilePosition here = world.PlaceOf(smith);

    auto lay = [&](const char* name)
    { return world.Add(*catalogue.Find(name), IdentifierUtils::Encode(*world.FreeTileNear(here))).id; };
    auto hold = [&](int hand, Id id)
    {
        world.Put(*world.Find(id), smith.id);
        hands[size_t(hand)] = id;
    };
    auto find = [&](const char* result)
    {
        auto recipes = Recipe::ReadAll(catalogue.actions);
        auto found =
            std::find_if(recipes.begin(), recipes.end(), [&](auto& recipe) { return recipe.result == result; });
        return int(found - recipes.begin());
    };

    Id rock = lay("rock"), stone = lay("stone"), stick = lay("stick"), tree = lay("tree_oak");
    EXPECT_EQ(workshop.Make(smith, find("stone.sharp"), stone), Error::general_error); // nothing to strike with
    EXPECT_EQ(workshop.Make(smith, find("stone"), rock), Error::none);
    ASSERT_TRUE(hands[0]);
    EXPECT_EQ(world.Find(hands[0])->type->name, "stone");
    EXPECT_EQ(world.Find(rock)->source, catalogue.Find("rock")->source - 1);

    EXPECT_EQ(workshop.Make(smith, find("stone.sharp"), stone), Error::none);
    EXPECT_EQ(world.Find(stone)->type->name, "stone.sharp");
    world.Remove(*world.Find(hands[0]));
    hold(0, stone);
    hold(1, lay("rope"));
    EXPECT_EQ(workshop.Make(smith, find("axe_stone"), stick), Error::none);
    EXPECT_EQ(hands, (std::array<Id, 2>())); // all went into the axe
    Thing* axe = nullptr;                    // the newest, in the place of the stick
    world.ForEach([&](Thing& thing) { axe = thing.type->name == "axe_stone" ? &thing : axe; });
    ASSERT_TRUE(axe);

    hold(1, axe->id);
    TilePosition place = world.PlaceOf(*world.Find(tree));
    EXPECT_EQ(workshop.Make(smith, find("log"), tree), Error::none);
    EXPECT_EQ(world.At(place)->type->name, "tree_stump");
    EXPECT_EQ(world.Find(hands[0])->type->name, "log");
    EXPECT_EQ(workshop.Make(smith, find("log"), IdentifierUtils::Encode({50, 50})), Error::not_in_range);
    EXPECT_EQ(workshop.Make(smith, 10'000, tree), Error::general_error);
}
