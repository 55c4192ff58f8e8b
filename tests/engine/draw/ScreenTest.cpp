/*
 * Takes the screen through a row of sizes and densities and checks after each step whether it is
 * upright or low and how often a change was told.
 */
#include "engine/draw/Screen.h"

#include <gtest/gtest.h>

using engine::Screen;

TEST(Screen, TellsWhenItIsTurnedOrNoLongerLow)
{
    struct Case
    {
        glm::ivec2 size;
        float density;
        bool upright, low;
        int told;
    };
    Screen::size({1280, 720});
    Screen::density(1);
    int told = 0;
    auto listening = Screen::changed.Add([&] { told++; });
    // The last number is a running total. 2532x1170 adds two: the size alone ends low, then
    // density 3 makes it 390 high and low again.
    for (const Case& now : {Case{{1280, 720}, 1, false, false, 0}, {{1920, 1080}, 1, false, false, 0},
             {{390, 844}, 1, true, false, 1}, {{844, 390}, 1, false, true, 2}, {{740, 360}, 1, false, true, 2},
             {{2532, 1170}, 3, false, true, 4}, {{1280, 720}, 1, false, false, 5}})
    {
        Screen::size(now.size);
        Screen::density(now.density);
        EXPECT_EQ(Screen::upright(), now.upright) << now.size.x;
        EXPECT_EQ(Screen::low(), now.low) << now.size.x;
        EXPECT_EQ(told, now.told) << now.size.x;
    }
}
