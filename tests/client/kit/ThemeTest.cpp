/*
 * Checks that the kit's buttons follow the colours of the active theme and that toggles report
 * real changes only. Colours are edited in the shared ThemeContainer, and onChange then has to be
 * called for the shown elements to take them over.
 */
#include "client/kit/theme/SkinnableButton.h"
#include "client/kit/theme/SkinnableToggleButton.h"
#include "tests/client/kit/KitFixture.h"

struct ThemeTest : KitTest
{
    // Assets are shared and read only; a tool that edits themes does as this test.
    engine::Asset<ThemeContainer> shared = engine::Asset<ThemeContainer>::Load("themes");
    ThemeContainer& themes = const_cast<ThemeContainer&>(*shared);
};

TEST_F(ThemeTest, AButtonUnderThePointerStaysHighlightedInTheNewColours)
{
    Show(R"(<object name="button" template="ui/SkinnableButton" rect="center"/>)");
    auto& frame = Get<engine::Image>("button/frame");
    int clicks = 0;
    auto& button = Get<SkinnableButton>("button");
    auto connection = button.onClick.Add([&] { clicks++; });

    // The middle of the 720 by 720 screen, where the centred button lies.
    Move({360, 360});
    EXPECT_EQ(frame.color(), themes.array[0].colors.borderHighlighted);
    themes.array[0].colors.borderHighlighted = {0, 0, 1, 1};
    themes.array[0].onChange();
    EXPECT_EQ(frame.color(), engine::Color(0, 0, 1, 1));

    Click(button);
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(frame.color(), themes.array[0].colors.borderDefault);

    // With theme 1 active, a change of theme 0 must no longer reach the button, so its frame
    // doesn't take the empty colour.
    themes.activeThemeIndex = 1;
    themes.array[0].colors.borderDefault = {};
    themes.array[0].onChange();
    EXPECT_NE(frame.color(), engine::Color());
}

TEST_F(ThemeTest, AToggleTellsOfEachChangeOnceAndFadesWhileOff)
{
    Show(R"(<object name="toggle" template="ui/SkinnableToggleButton" rect="center"/>)");
    auto& toggle = Get<SkinnableToggleButton>("toggle");
    std::string told;
    auto connection = toggle.onToggled.Add([&](bool on) { told += on ? "on " : "off "; });
    EXPECT_FLOAT_EQ(Get<engine::Image>("toggle").color().a, 0.6f);
    // It is off already, so nothing is told; the same holds for Toggled(true) after the first
    // click. Just the two clicks leave "on off ".
    toggle.Toggled(false);
    Click(toggle);
    EXPECT_FLOAT_EQ(Get<engine::Image>("toggle").color().a, 1);
    toggle.Toggled(true);
    Click(toggle);
    EXPECT_EQ(told, "on off ");
}
