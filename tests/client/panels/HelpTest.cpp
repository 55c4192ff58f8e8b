/*
 * Opens the controls help from its template, turns to sections by index, by name and with the two
 * buttons, and checks which page is active and what its text speaks of. Objects are fetched by
 * path, so the tests depend on the names inside the template.
 */
#include "client/panels/help/ControlsUIController.h"
#include "tests/client/kit/KitFixture.h"

struct HelpTest : KitTest
{
    HelpTest() { engine::ComponentType::Register<ControlsUIController, ControlSectionUIController>(); }
    void Open() { Show(R"(<object name="help" template="panels/help/ControlsHelp"/>)"); }
};

TEST_F(HelpTest, IsABookThatEndsAtItsCovers)
{
    Open();
    auto& help = Get<ControlsUIController>("help");
    auto& back = Get<engine::Button>("help/book/turn/back");
    auto& on = Get<engine::Button>("help/book/turn/on");
    auto isOpen = [&](const char* page)
    { return canvas->child(std::string("help/book/pages/") + page)->activeInTree(); };

    EXPECT_FALSE(isOpen("Move"));
    // An index before the first page is clamped to it, so -3 opens Move, where only turning on is
    // possible.
    help.OpenSection(-3);
    EXPECT_TRUE(isOpen("Move") && !back.interactable() && on.interactable());
    on.Click();
    EXPECT_TRUE(isOpen("Look") && back.interactable());
    // The start of a name is enough, so Fam opens Family. The unknown name after it changes
    // nothing, and as the last page Family blocks turning on.
    help.OpenSection("Fam");
    help.OpenSection("No such page");
    EXPECT_TRUE(isOpen("Family") && !isOpen("Look") && !on.interactable());
}

// Without a touchscreen it names the keys, and speaks of no fingers.
TEST_F(HelpTest, SpeaksOfWhatThePlayerHas)
{
    for (bool touch : {true, false})
    {
        input.touchscreenPresent = touch;
        Open();
        Get<ControlsUIController>("help").OpenSection("Move");
        const std::string text = Get<engine::Text>("help/book/pages/Move/view/content/description").text();
        // Both sides are booleans: with a touchscreen the keys must be missing from the text,
        // without one they must be found.
        EXPECT_EQ(text.find("W、A、S、D") == text.npos, touch) << text;
        EXPECT_EQ(text.find("摇杆") == text.npos, !touch) << text;
    }
}
