/*
 * Checks the rules for tools and plants and the reading of contained things and object changes
 * from text, bad input included.
 */
#include "client/wings/views/ContainedInfo.h"
#include "client/wings/views/ControlledObjectController.h"
#include "client/wings/views/GameItemHelpers.h"

#include <gtest/gtest.h>

using enum GameItem;

TEST(GameItemHelpers, ToolsChangeWhatTheyAreUsedOn)
{
    EXPECT_FALSE(GameItemHelpers::ShouldTransformTool(SharpStone, Burdock));
    EXPECT_EQ(GameItemHelpers::GetToolTargetTransformation(SharpStone, Burdock), DugBurdock);
    // A pair without a rule throws; it doesn't count as a no.
    EXPECT_THROW(GameItemHelpers::ShouldTransformTool(Basket, Stone), std::out_of_range);
    EXPECT_TRUE(GameItemHelpers::PickedPlantShouldDisappear(WildOnionPlant));
    EXPECT_FALSE(GameItemHelpers::PickedPlantShouldDisappear(FruitingBarrelCactus));
    EXPECT_THROW(
        GameItemHelpers::GetDisplayIdFromGenderAndSkinTone(HumanGender::Male, SkinTone::Light), std::out_of_range);
}

TEST(ContainedInfo, IsReadFromText)
{
    auto things = ContainedInfo::Parse({"12:7:9", "4"});
    // The first number is the thing, those after a colon lie in it: 12 holds 7 and 9. One bad
    // number voids the whole list.
    ASSERT_TRUE(things);
    EXPECT_EQ(*things, (std::vector<ContainedInfo>{{12, {{7, {}}, {9, {}}}}, {4, {}}}));
    EXPECT_FALSE(ContainedInfo::Parse({"12:x"}));
}

TEST(ObjectChange, IsSplitIntoLinesAndWords)
{
    // The first word is dropped, and so are empty lines. Spaces are cut only at a line's end.
    EXPECT_EQ(ObjectChange::SplitMessage("head first line\n\n second \n"),
        (std::vector<std::string>{"first line", " second"}));
    EXPECT_TRUE(ObjectChange::SplitMessage("head ").empty());
    EXPECT_THROW(ObjectChange::SplitMessage("head"), ObjectDeserializationException);
    EXPECT_EQ(ObjectChange::Tokenize(" a  b "), (std::vector<std::string>{"a", "b"}));
}
