/*
 * Checks what containers do with their contents: how things are spread over rows, what counts as
 * inside, what fits, and how liquids differ from things. Each test sends records for the contents
 * and for the container, in either order, and then looks at the controllers that came of them.
 * Contents can change in two ways, by a new list for the container or by a record that gives the
 * thing another parent. The last test is about the worn-down ending of a display name.
 */
#include "client/objects/containers/ContainerRowController.h"
#include "client/objects/containers/FluidContainer.h"
#include "client/objects/containers/GenericContainerController.h"
#include "client/objects/containers/GenericFluidController.h"
#include "client/objects/things/GenericObjectController.h"
#include "tests/client/objects/Island.h"

#include <gmock/gmock.h>

using namespace Protocol::Changes;
using testing::ElementsAre;

struct ContainerTest : testing::Test, Island
{
    // Sends the complete list of contents, so a second call for the same id replaces the first.
    // The parent is sent each time as well: leaving it out moves the container to tile (1, 1).
    GenericContainerController& Fill(
        std::string_view name, uint64_t id, const std::vector<uint64_t>& contents, uint64_t parent = At(1, 1))
    {
        auto record = Record<GenericContainerUpdate>(name, id, parent);
        record.containedIds = contents;
        Apply(record);
        return *Find<GenericContainerController>(id);
    }
    // Gives one string per row with the ids of its things run together, so it is readable for ids
    // of one digit only. The string is added before the children are visited, so an empty row
    // shows up as "".
    std::vector<std::string> RowsOf(const GenericContainerController& container)
    {
        std::vector<std::string> rows;
        container.object().ForEach<ContainerRowController>(engine::Inactive::Include,
            [&](ContainerRowController& row)
            {
                std::string& text = rows.emplace_back();
                for (auto& child : row.contained->children())
                    text += std::to_string(child->Get<InstancedObject>()->instanceId());
            });
        return rows;
    }
};

TEST_F(ContainerTest, ThingsAreDealtOutFromTheLargest)
{
    // The things name parent 9 before there is a basket 9; it finds them when its list arrives.
    // Thing 4 is the only stone, and being larger than the sticks it is dealt out first.
    for (uint64_t id : {1, 2, 3, 4, 5})
        Put(id == 4 ? "stone" : "stick", id, 9);
    auto& basket = Fill("basket", 9, {1, 2, 3, 4, 5});
    EXPECT_THAT(RowsOf(basket), ElementsAre("4", "1", "235")); // by weights 1, 1 and 2
    EXPECT_FLOAT_EQ(Find(2)->position().x - basket.position().x, 10.f / 6);

    // Read across the rows, each case gives 4, 1, 2, 3, 5. The policy moves only the cuts between
    // rows: "9" leaves everything in the first, and "x,2" still works though x is no number.
    struct
    {
        const char* policy;
        std::vector<std::string> rows;
    } cases[] = {
        {"1;1,1;2,1", {"41", "2", "35"}},
        {"x,2", {"4", "12", "35"}},
        {"9", {"41235", "", ""}},
    };
    for (auto& [policy, rows] : cases)
    {
        // The policy is changed first and the same contents are sent again, because they are dealt
        // out anew when an update arrives.
        basket.rowSorting = policy;
        Fill("basket", 9, {1, 2, 3, 4, 5});
        EXPECT_EQ(RowsOf(basket), rows) << policy;
    }
}

TEST_F(ContainerTest, WhatIsTakenOutLeavesTheRestInPlace)
{
    Put("stone", 1, 9);
    Put("stone", 2, 8);
    Fill("basket", 8, {2}, 9);
    auto& outer = Fill("basket", 9, {1, 8});
    // Counts only what lies directly in the basket, stone 1 and basket 8, while items() also goes
    // into basket 8 and finds stone 2.
    EXPECT_EQ(outer.count(), 2);
    EXPECT_EQ(outer.items().size(), 3u) << "with what is in the inner basket";

    // Only the stone's own record is sent. The outer basket gets no new list and must still notice
    // the loss.
    Put("stone", 1, At(3, 3));
    EXPECT_EQ(outer.count(), 1);
    EXPECT_EQ(Find(2)->parent(), Find(8)) << "and not unpacked";
    EXPECT_EQ(Find<GenericObjectController>(2)->gridPosition(), Find(8)->gridPosition());
}

TEST_F(ContainerTest, AllGoesBackWithTheContainer)
{
    Put("stone", 2, 8);
    Fill("basket", 8, {2}, 9);
    Fill("basket", 9, {8});
    // Settles what is dangling beforehand, so that the things missing below went because of the
    // removal of 9 and not by a later clean-up.
    Commit();
    changes.Apply(ObjectRemoved{9});
    EXPECT_FALSE(Find(8));
    EXPECT_FALSE(Find(2));
    Put("stone", 3, At(1, 1));
    // A basket that appears after others were taken back must not bring any of their contents
    // along.
    Fill("basket", 10, {}, At(2, 2));
    EXPECT_TRUE(Find<GenericContainerController>(10)->empty());
}

TEST_F(ContainerTest, ALiquidTakesThePlaceOfThings)
{
    auto water = Record<GenericFluidUpdate>("water", 1, 9);
    // One below the limit: at 99 the bowl is not full, at 100 it is.
    water.currVolume = 99;
    Apply(water);
    auto& bowl = Fill("bowl", 9, {1});
    EXPECT_EQ(bowl.CurrentContentType(), Data::ContentType::Liquid);
    EXPECT_FALSE(bowl.full());
    Find<GenericFluidController>(1)->volume(100);
    EXPECT_TRUE(bowl.full());

    auto& other = Fill("bowl", 8, {}, At(2, 1));
    EXPECT_TRUE(bowl.CanTransferTo(other));
    auto more = Record<GenericFluidUpdate>("sand", 2, 8);
    more.currVolume = 10;
    Apply(more);
    // The sand already names bowl 8 as its parent, and now the bowl lists it too. Until then the
    // bowl was empty and would have taken the water.
    Fill("bowl", 8, {2}, At(2, 1));
    EXPECT_FALSE(bowl.CanTransferTo(other)) << "something else is in it";
    EXPECT_FLOAT_EQ(Find(2)->object().position().y, -0.05f);

    Fill("bowl", 9, {});
    EXPECT_TRUE(bowl.empty());
    EXPECT_TRUE(bowl.currentContainer());
}

TEST_F(ContainerTest, WhatFits)
{
    Put("stone", 1, At(2, 2));
    Put("beam", 3, At(4, 2));
    auto& basket = Fill("basket", 9, {});
    auto& outer = Fill("basket", 8, {}, At(3, 2));
    auto& stone = *Find<Data::IContainable>(1);
    EXPECT_TRUE(basket.CanHold(stone));
    EXPECT_TRUE(basket.CanHold(outer));
    auto& bowl = Fill("bowl", 7, {}, At(5, 2));
    EXPECT_FALSE(bowl.CanHold(stone)) << "a bowl is for liquids";

    std::vector<uint64_t> sticks;
    // Ids 20 to 25 make six sticks. They use up the room for any seventh thing, though the same
    // stone fitted while the basket was empty.
    for (uint64_t id = 20; id < 26; id++)
    {
        Put("stick", id, 9);
        sticks.push_back(id);
    }
    Fill("basket", 9, sticks);
    EXPECT_FALSE(basket.CanHold(stone)) << "six things are in it";
}

TEST_F(ContainerTest, WornThingsSayHowMuchIsLeft)
{
    // Full durability is 70 here, so 30 / 70 = 0.4286 is shown as 43 percent. The huge last value
    // gets no ending at all.
    struct
    {
        int durability;
        const char* ending;
    } cases[] = {{30, " (43%)"}, {70, " (100%)"}, {100000001, ""}};
    for (auto& [durability, ending] : cases)
    {
        auto record = Record("stone", 1, At(1, 1));
        record.durability = durability;
        Apply(record);
        EXPECT_EQ(Find(1)->displayName(), ending); // the name itself is not translated here
    }
}
