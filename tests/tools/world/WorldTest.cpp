/*
 * Checks which actions a small set of packed definitions offers for held objects, targets and
 * biomes, and what the hint queries answer. Each test builds a SmallWorld, whose constructor packs
 * the definitions on first use and hands their folder to World. Tests then ask either for World's
 * printed actions or for the manager behind actions(), and turn ids into names through
 * StringManager. That string table is shared static state, purged when a SmallWorld goes, so names
 * and ids have to be looked up while one is alive.
 */
#include "tools/world/World.h"

#include "client/core/text/StringManager.h"
#include "client/wings/views/HandActions.h"
#include "engine/base/Log.h"
#include "engine/store/DataFolder.h"
#include "schema/Messages.h"
#include "tools/world/PlainObject.h"

#include <gmock/gmock.h>

using Data::StringManager;
using testing::ElementsAre;
using testing::IsEmpty;

// The small world in the folder beside this file. Its player knows everything but one thing.
struct SmallWorld : World
{
    SmallWorld() : World(Packed()) {}
    ~SmallWorld() override { StringManager::Purge(); }

    // The tests change unknown after construction and between queries, so this has to be asked
    // anew for each query instead of being remembered.
    bool HasKnowledgeOf(uint32_t id) const override { return StringManager::GetString(id) != unknown; }
    std::string unknown;

    // Keeps the order of the ids, so that ElementsAre checks the order the manager returns as well
    // as the contents.
    static std::vector<std::string> Names(const Game::ActionManager::Ids& ids)
    {
        std::vector<std::string> names;
        for (uint32_t id : ids)
            names.push_back(StringManager::GetString(id));
        return names;
    }

private:
    // Static, because it runs as the argument for the base class, before any member of SmallWorld
    // exists. The two local statics are set up on the first call only, so later tests reuse the
    // packed folder. The temporary folder has to come before the lambda that asks for
    // DataFolder().
    static std::filesystem::path Packed()
    {
        static engine::TemporaryDataFolder temporary;
        static const std::filesystem::path folder = []
        {
            std::string target = engine::DataFolder().string();
            // The paths are relative, so the test has to run from the folder that holds tools and
            // tests, with python3 on the path.
            std::string pack = "python3 tools/definitions/pack.py tests/tools/world/definitions " + target;
            // A failed pack is recorded without ending the lambda; an ASSERT could not be used
            // here, since it needs a function returning void.
            EXPECT_EQ(std::system(pack.c_str()), 0);
            return target;
        }();
        return folder;
    }
};

// Objects are written as "basket:stone_axe" for a container with its content and "log*3" for a
// stack. The expected text gives the kind of action, its number in brackets, what it needs and
// what it yields. Several rows differ in one detail to pin down a condition: three clay with flint
// in the kiln make a brick, but two clay, or a kiln without flint, make nothing.
TEST(World, OffersWhatFitsHandsAndTarget)
{
    SmallWorld world;
    engine::LogCapture log;
    struct Case
    {
        const char *mainHand, *offhand, *target, *actions;
    };
    const char* chop = "Tool (0): tool axe, target tree -> log\n";
    const char* nothing = "nothing\n";
    // Only the first entry names Case. That fixes the element type of the braced list, and the
    // other entries are converted to it.
    for (auto [mainHand, offhand, target, actions] : {
             Case{"stone_axe", "nothing", "tree", chop},
             {"berry", "steel_axe", "tree", chop},
             {"basket:stone_axe", "nothing", "tree", nothing}, // a tool has to be in the hand
             {"hammer", "nothing", "tree", nothing},
             {"stone_axe", "nothing", "oak", nothing}, // too weak
             {"steel_axe", "nothing", "oak", "Tool (1): tool axe$2, target oak -> log\n"},
             {"stone_axe", "nothing", "log", "Tool (2): tool axe, target log -> plank\n"},
             {"stone_axe", "nothing", "log*3", nothing}, // one at a time
             {"hammer", "plank", "plank", "Merge (3): tool hammer, part plank, target plank -> chair\n"},
             {"plank", "hammer", "plank", "Merge (3): tool hammer, part plank, target plank -> chair\n"},

             {"stone_axe", "nothing", "bush", "Harvest (4): tool stone_axe, target bush -> berry\n"},
             {"nothing", "stone_axe", "bush", "Collect (5): target bush -> berry\n"},
             {"nothing", "nothing", "bush.bare", "PartialCollect (6): target bush.bare -> log\n"},

             {"bowl", "nothing", "cow", "Convert (7): into bowl, target cow -> milk\n"},
             {"bowl:water", "nothing", "cow", nothing},
             {"nothing", "bowl:water", "cow", nothing},

             {"clay*3", "nothing", "kiln:flint", "Merge (8): 3 clay, 1 flint, target kiln -> brick\n"},
             {"clay*2", "nothing", "kiln:flint", nothing},
             {"clay*3", "nothing", "kiln", nothing},
             {"nothing", "nothing", "chair", "Tool (9): target chair -> plank and log\n"},
             {"tongs", "nothing", "lamp", nothing},
         })
        EXPECT_EQ(world.Actions(mainHand, offhand, target), actions) << mainHand << ", " << offhand << ", " << target;
}

TEST(World, FindsWhatToolsAndHeatDoWhicheverSideTheyAreOn)
{
    SmallWorld world;
    auto id = [](std::string_view name) { return StringManager::StringId(name); };
    // An empty result becomes "nothing", so a missing match can stand in the tables like a
    // product.
    auto product = [](const Game::ActionManager::SingleTargetAction& action)
    { return action ? StringManager::GetString(action->productId()) : "nothing"; };
    // Ember and lamp match in either order, but the same pair with isStack set does not. The
    // object from Make lives until the end of the whole expression, so the pointer from get()
    // holds for the call.
    for (auto [held, target, isStack, result] :
        {std::tuple("ember", "lamp", false, "lamp.lit"), {"lamp", "ember", false, "lamp.lit"},
            {"ember", "lamp", true, "nothing"}, {"log", "lamp", false, "nothing"}})
        EXPECT_EQ(product(Game::HeatAction::FindMatchAction(
                      PlainObject::Make(held).get(), id(target), world.actions(), isStack)),
            result)
            << held << ", " << target;
    for (auto [main, off, target, result] :
        {std::tuple("stone_axe", "", "tree", "log"), {"", "stone_axe", "tree", "log"}, {"bowl", "", "tree", "nothing"}})
        EXPECT_EQ(
            product(Game::ToolAction::FindMatchAction(id(main), id(off), id(target), world.actions(), false)), result)
            << main << ", " << off << ", " << target;
}

TEST(World, OffersNothingThatThePlayerDoesNotKnow)
{
    SmallWorld world;
    // Hiding the product is enough to hide the action: the same axe and tree give "Tool (0)" in
    // the first test.
    world.unknown = "log";
    EXPECT_EQ(world.Actions("stone_axe", "nothing", "tree"), "nothing\n");
    world.unknown = "berry";
    EXPECT_EQ(world.Actions("nothing", "nothing", "bush"), "nothing\n");
}

TEST(World, TheGroundOffersWhatItsBiomesHave)
{
    using zell::data::BiomeId;
    SmallWorld world;
    auto bowl = PlainObject::Make("bowl"), basket = PlainObject::Make("basket"), hammer = PlainObject::Make("hammer");
    // A null target stands for the ground, so the biomes alone decide what the hand can get.
    auto offered = [&](const IObject* hand, std::vector<BiomeId> biomes)
    {
        std::vector<std::string> products;
        for (auto& action : world.actions().GetActions(hand, nullptr, biomes))
            products.push_back(StringManager::GetString(action->productId()));
        return products;
    };
    EXPECT_THAT(offered(bowl.get(), {BiomeId::lake_warm_bank}), ElementsAre("water"));
    EXPECT_THAT(offered(basket.get(), {BiomeId::lake_warm_bank}), IsEmpty());
    // The wet savanna makes the difference here: with lake in its place, the next check finds
    // nothing.
    EXPECT_THAT(offered(hammer.get(), {BiomeId::savanna_dry_grassy, BiomeId::savanna_wet}), ElementsAre("clay"));
    EXPECT_THAT(offered(hammer.get(), {BiomeId::savanna_dry_grassy, BiomeId::lake}), IsEmpty());
    EXPECT_THAT(offered(hammer.get(), {BiomeId(99)}), IsEmpty()); // from a newer server
}

TEST(World, TheHintBookKnowsHowThingsAreMade)
{
    SmallWorld world;
    auto& book = world.actions();
    auto id = [](std::string_view name) { return StringManager::StringId(name); };
    EXPECT_THAT(world.Names(book.GetTools(id("chair"))), ElementsAre("hammer", ""));
    EXPECT_THAT(world.Names(book.GetResourcesToShow(id("chair"))), ElementsAre("plank"));
    EXPECT_THAT(world.Names(book.GetProductsMadeToShow(id("plank"))), ElementsAre("chair"));
    // Milk comes from the cow (action 7), water from the ground at a lake's bank, so both kinds of
    // action count.
    EXPECT_THAT(world.Names(book.GetProductsMadeToShow(id("bowl"))), ElementsAre("milk", "water"));
    EXPECT_THAT(world.Names(book.GetProductsMadeToShow(id("clay"))), ElementsAre("brick", "lamp"));
    EXPECT_THAT(world.Names(book.GetProductsMadeToShow(id("granite"))), ElementsAre("brick", "lamp"));
    EXPECT_THAT(world.Names(book.GetHoldables(id("ember"))), ElementsAre("tongs"));
    EXPECT_THAT(world.Names(book.GetHoldables(id("log"))), IsEmpty());
    // Of the actions printed in the first test, 0, 1 and 6 yield a log. Action 9 yields one too,
    // but by taking a chair apart, which is asked for separately below.
    EXPECT_EQ(book.GetCreateActionsToShow(id("log")).size(), 3u);
    EXPECT_EQ(book.GetDisassembleActionsToShow(id("chair")).size(), 1u);
    // The answer is an optional skill and not a bool; it is empty for things that no action makes.
    EXPECT_EQ(book.HasCreateActionsToShow(id("log")), Data::Actions::SkillType::Forestry);
    EXPECT_EQ(book.HasCreateActionsToShow(id("tree")), std::nullopt);
    // Id 0 is refused with an exception, while an action number out of range gives null.
    EXPECT_THROW(book.GetResourcesToShow(0), std::invalid_argument);
    EXPECT_EQ(book.GetAction(3)->productId(), id("chair"));
    EXPECT_EQ(book.GetAction(99), nullptr);
}
