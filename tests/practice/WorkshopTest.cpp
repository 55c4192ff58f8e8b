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
        auto recipes = Recipe::ReadAll(catalogue.actions());
        auto found =
            std::find_if(recipes.begin(), recipes.end(), [&](auto& recipe) { return recipe.result == result; });
        return int(found - recipes.begin());
    };

    Id boulder = lay("boulder"), stone = lay("stone"), stick = lay("stick"), tree = lay("tree");
    EXPECT_EQ(workshop.Make(smith, find("stone.sharp"), stone), Error::general_error); // nothing to strike with
    EXPECT_EQ(workshop.Make(smith, find("stone"), boulder), Error::none);
    ASSERT_TRUE(hands[0]);
    EXPECT_EQ(world.Find(hands[0])->type->name, "stone");
    EXPECT_EQ(world.Find(boulder)->source, catalogue.Find("boulder")->source - 1);

    EXPECT_EQ(workshop.Make(smith, find("stone.sharp"), stone), Error::none);
    EXPECT_EQ(world.Find(stone)->type->name, "stone.sharp");
    world.Remove(*world.Find(hands[0]));
    hold(0, stone);
    hold(1, lay("reed"));
    EXPECT_EQ(workshop.Make(smith, find("stone_axe"), stick), Error::none);
    EXPECT_EQ(hands[1], Id(0)); // the reed is used up
    Thing* axe = nullptr;       // a new thing in the place of the stick
    world.ForEach([&](Thing& thing) { axe = thing.type->name == "stone_axe" ? &thing : axe; });
    ASSERT_TRUE(axe);

    hold(1, axe->id);
    EXPECT_EQ(workshop.Make(smith, find("tree.stump"), tree), Error::none);
    EXPECT_EQ(world.Find(tree)->type->name, "tree.stump");
    EXPECT_EQ(workshop.Make(smith, find("tree.stump"), IdentifierUtils::Encode({50, 50})), Error::not_in_range);
    EXPECT_EQ(workshop.Make(smith, 10'000, tree), Error::general_error);
}
