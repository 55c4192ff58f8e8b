/*
 * Raises session and technology events, lets time pass and reads what the HUD then shows or which
 * sounds were asked for. Tell sends a notice with its shortest and longest time, and Shown reads
 * the text of the notices. The tests cover how notices follow each other, how they are closed,
 * their place beside the compass, and the window that offers a revival.
 */
#include "client/contracts/FrameCounter.h"
#include "client/hud/notices/InGameNotificationController.h"
#include "tests/client/hud/HudFixture.h"

struct NoticesTest : HudTest
{
    std::string Shown() { return Read("notices"); }
    void Tell(const std::string& text, float atLeast, float atMost)
    {
        session->notified({.Message = text, .MinShowTime = atLeast, .MaxShowTime = atMost});
    }
};

TEST_F(NoticesTest, StayTheirShortestTimeWhileOthersWait)
{
    Tell("first", 1, 5);
    Seconds(2);
    EXPECT_EQ(Shown(), "first");
    // "first" has been there for 2 seconds, more than its shortest time of 1, so it gives way long
    // before its 5 are over.
    Tell("second", 1, 3);
    Seconds(1);
    EXPECT_EQ(Shown(), "second");
    Seconds(2);
    EXPECT_EQ(Shown(), "second") << "nobody waits";
    // 4.5 seconds after it was told, "second" is past its longest time of 3 and goes without a
    // successor.
    Seconds(1.5);
    EXPECT_EQ(Shown(), "");
}

TEST_F(NoticesTest, LongOnesCanBeClosed)
{
    FrameCounter::Tick(); // nothing covers the screen any more
    // With a shortest time of 600 seconds, only the button can have removed it after two.
    Tell("for long", 600, 900);
    Seconds(1);
    Click(*hud->child("notices/banner/close")->Get<engine::Button>());
    Seconds(1);
    EXPECT_EQ(Shown(), "");
}

TEST_F(NoticesTest, AreSilentWhenTheirSoundsAreOff)
{
    auto& notices = *hud->child("notices")->Get<InGameNotificationController>();
    for (bool on : {true, false})
    {
        // A new capture for each pass, or the line logged with sounds on would still be found with
        // sounds off. The clip doesn't exist, so the log shows whether playing was tried.
        engine::LogCapture log;
        notices.soundEnabled = on;
        session->notified({.Sound = "no such sound"});
        EXPECT_EQ(log.Has("Missing clip"), on);
    }
}

// Also on the smallest phones.
TEST_F(NoticesTest, LeaveTheCompassFree)
{
    Protocol::Changes::HumanoidUpdate self;
    self.compass = {{{9, 9}, "home"}};
    people->HandleSelfUpdate(self);
    // 60 seconds outlast the seven sizes below, which take one second each.
    Tell("今天天气很好，请大家都到河边来，一起钓鱼和游泳。", 60, 60);
    const glm::ivec2 usual = engine::Screen::size();
    // Both corners are converted to screen coordinates, because elements under different parents
    // can't be compared by their local rectangles.
    auto onScreen = [this](std::string_view path)
    {
        auto& element = *hud->child(path)->Get<engine::Element>();
        auto corner = [&](engine::Vector2 point) { return engine::Canvas::LocalToScreen(element, point); };
        return engine::Rectangle{corner(element.rectangle().min), corner(element.rectangle().max)};
    };
    for (glm::ivec2 size : std::initializer_list<glm::ivec2>{
             {640, 360}, {667, 375}, {740, 360}, {844, 390}, {960, 720}, {1280, 720}, {390, 844}})
    {
        engine::Screen::size(size);
        Seconds(1);
        const engine::Rectangle banner = onScreen("notices/banner");
        // An empty banner would overlap nothing and let the checks below pass for no reason.
        EXPECT_GT(banner.width(), 0);
        for (const char* part : {"compass/content/dial", "compass/content/below/legends"})
            EXPECT_FALSE(banner.Overlaps(onScreen(part))) << part << " at " << size.x << "x" << size.y;
    }
    // The screen size belongs to no single test and would otherwise stay changed for the next one.
    engine::Screen::size(usual);
}

TEST_F(NoticesTest, TheTribesAgesAreTold)
{
    std::vector<std::string> told;
    auto listening = session->notified.Add([&](const NotificationEventData& notice) { told.push_back(notice.Sound); });
    using enum TechLevel;
    // Entering from None tells of joining, the same level again is silent, stone_age_3 is a new
    // stage and bronze_age_1 a new age. Falling back to stone_age_1 is silent as well.
    for (TechLevel level : {None, stone_age_2, stone_age_2, stone_age_3, bronze_age_1, stone_age_1})
        services->technology.onTechLevelChanged(level);
    EXPECT_EQ(told, (std::vector<std::string>{"self_joined_tribe_clip", "tribe_new_stage_clip", "tribe_new_age_clip"}));
}

TEST_F(NoticesTest, ADyingPlayerHasTenSeconds)
{
    FrameCounter::Tick();
    auto shown = [this] { return Read("revival"); };
    session->reviveOffered(10);
    Frame();
    EXPECT_FALSE(hud->child("revival/window/panel/inside/buttons/pay")->Get<engine::Button>()->interactable());
    session->reviveOffered(0); // one at a time
    Seconds(9);
    EXPECT_NE(shown(), "");
    // 11.5 seconds after the first offer the window is gone, and the second offer hasn't been kept
    // to follow it.
    Seconds(2.5);
    EXPECT_EQ(shown(), "");
    session->reviveOffered(0);
    Frame();
    // The click alone closes the window; no frame runs before the check.
    Click(*hud->child("revival/window/panel/inside/buttons/pay")->Get<engine::Button>());
    EXPECT_EQ(shown(), "");
}
