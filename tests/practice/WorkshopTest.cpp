#include "practice/Island.h"
#include "practice/Recipe.h"

#include <gtest/gtest.h>

using namespace practice;
using Error = zell::servermsg::EActionError;

// Somebody on the island, and what lies around.
struct Work : testing::Test
{
    Id lay(const char* name, int stack = 1)
    {
        Thing& thing = world.Add(*catalogue.Find(name), IdentifierUtils::Encode(*world.FreeTileNear(here)));
        thing.stack = stack;
        return thing.id;
    }
    Id hold(int hand, Id id)
    {
        world.Put(*world.Find(id), smith.id);
        return hands[size_t(hand)] = id;
    }
    int find(const char* result)
    {
        auto recipes = Recipe::ReadAll(catalogue.actions);
        auto found =
            std::find_if(recipes.begin(), recipes.end(), [&](auto& recipe) { return recipe.result == result; });
        return int(found - recipes.begin());
    }
    std::string contentOf(Id container)
    {
        const std::vector<Id>& contents = world.Find(container)->contents;
        return contents.size() == 1 ? world.Find(contents[0])->type->name : std::to_string(contents.size());
    }

    Catalogue catalogue{BUILT_CONTENT "/content"};
    World world{catalogue, {}};
    Workshop workshop{world};
    Thing& smith = world.Birth({0, 0});
    std::array<Id, 2>& hands = smith.person->hands;
    TilePosition here = world.PlaceOf(smith);
};

// From bare hands to an axe and a felled tree, by the packaged actions.
TEST_F(Work, MakesAnAxeOfWhatTheIslandHas)
{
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

TEST_F(Work, CooksInABowl)
{
    Id bowl = hold(0, lay("bowl")), fire = lay("campfire"), carrot = lay("carrot");
    TilePosition lake = here;
    while (Island::BiomeAt(lake) != zell::data::BiomeId::lake)
        lake += TilePosition(-1, 1);
    world.Put(smith, IdentifierUtils::Encode(lake));
    EXPECT_EQ(workshop.Make(smith, find("water"), IdentifierUtils::Encode(lake)), Error::none);
    EXPECT_EQ(contentOf(bowl), "water");
    world.Put(smith, IdentifierUtils::Encode(here));

    world.Put(*world.Find(bowl), IdentifierUtils::Encode(*world.FreeTileNear(here)));
    hold(0, carrot);
    EXPECT_EQ(workshop.Make(smith, find("soup.raw"), bowl), Error::none);
    EXPECT_EQ(contentOf(bowl), "soup.raw");

    hold(0, lay("flint"));
    hold(1, lay("stone"));
    EXPECT_EQ(workshop.Make(smith, find("campfire.burning"), fire), Error::none);
    hold(0, bowl);
    EXPECT_EQ(workshop.Make(smith, find("soup"), fire), Error::none);
    EXPECT_EQ(contentOf(bowl), "soup");

    world.Pass(1000);
    EXPECT_EQ(world.Find(fire)->type->name, "campfire.ash");
}
