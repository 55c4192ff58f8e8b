/*
 * Checks how the lobby fetches, filters and lays out announcements, on lying and on upright
 * screens. Notice writes one entry of the service's answer, head.Behave serves it together with
 * its pictures, and pressing "news" makes the client ask for it. The fetches are counted to tell a
 * kept answer from a new request.
 */
#include "engine/draw/Picture.h"
#include "engine/draw/Screen.h"
#include "engine/ui/Image.h"
#include "tests/client/lobby/LobbyFixture.h"

using testing::HasSubstr;

// The publisher's announcements in the lobby.
struct NewsTest : LobbyTest
{
    // The size is set on the class and outlasts the fixture, so the next test would otherwise
    // start upright.
    ~NewsTest() override { engine::Screen::size({1280, 720}); }

    // Doubled braces are plain ones to fmt. The id serves for the title, the text, the tab and the
    // picture's name, so "banner" is looked up as banner.png on the practice server.
    std::string Notice(const char* id, int type, int status = 1, const char* channel = "desktop")
    {
        return fmt::format(R"({{"_id": "{0}", "title": "{0} title", "sidebar": "{0}", "content": "{0} content",
            "priority": 1, "hor_url": "{1}/{0}.png", "ver_url": "", "status": {2}, "type": {3},
            "channels": [{{"channel": "{4}", "link": ""}}]}})",
            id, head.address(), status, type, channel);
    }
    // Counted here and not with Asked, which would put /api/v1 in front.
    int fetches() { return int(std::ranges::count(head.questions(), "/announcement", &practice::WebQuestion::path)); }
    engine::SceneObject* Tab(const std::string& id) { return Find("notices")->FindDeep(id); }
};

TEST_F(NewsTest, AnnouncementsForThisPublisherAreReadWithTheirPictures)
{
    const auto png = engine::Picture(8, 4).EncodePng();
    // Of the four, draft fails by its status and elsewhere by its channel, so neither may get a
    // tab.
    const std::string answer = fmt::format(R"({{"code": 0, "result": [{}, {}, {}, {}]}})", Notice("banner", 2),
        Notice("welcome", 0), Notice("draft", 0, 0), Notice("elsewhere", 0, 1, "another"));
    // The missing picture of welcome must not keep its text from being shown.
    head.Behave({{.path = "/announcement", .body = answer},
        {.path = "banner.png", .body = std::string(reinterpret_cast<const char*>(png.data()), png.size())},
        {.path = "welcome.png", .status = 404}});
    EnterLobby();
    Press("news");
    ASSERT_TRUE(Until([&] { return Find("notices")->activeInTree(); }));
    EXPECT_FALSE(Tab("draft"));
    EXPECT_FALSE(Tab("elsewhere"));
    auto pictureShown = [&] { return Find("lying/page/view/content/picture")->activeInTree(); };
    EXPECT_TRUE(Until(pictureShown));
    EXPECT_FALSE(Shows("banner content")); // it is but a picture

    Tab("welcome")->Get<engine::Toggle>()->isOn(true);
    // The space of the content arrives on the screen as a no-break space.
    EXPECT_TRUE(Shows("welcome\u00a0content"));
    EXPECT_FALSE(pictureShown());

    // An upright screen has no room for what is but a picture.
    engine::Screen::size({390, 844});
    Frames(1);
    EXPECT_FALSE(Find("upright/tabs")->child("banner"));
    EXPECT_TRUE(Find("upright/page")->activeInTree());
    EXPECT_TRUE(Shows("welcome title"));

    Press("notices/close");
    Press("news");
    EXPECT_TRUE(Find("notices")->activeInTree());
    EXPECT_EQ(fetches(), 1); // they are new enough
}

// With nothing but a picture to show, the panel stays shut on an upright screen, opens on a lying
// one, and closes again when the screen is turned.
TEST_F(NewsTest, AnUprightScreenShowsNoEmptyPanel)
{
    head.Behave(
        {{.path = "/announcement", .body = fmt::format(R"({{"code": 0, "result": [{}]}})", Notice("banner", 2))}});
    EnterLobby();
    engine::Screen::size({390, 844});
    Press("news");
    ASSERT_TRUE(Until([&] { return fetches() == 1 && !lobby().hasBlockingAction(); }));
    EXPECT_FALSE(Find("notices")->activeInTree());

    engine::Screen::size({1280, 720});
    Press("news");
    EXPECT_TRUE(Until([&] { return Find("notices")->activeInTree(); }));
    engine::Screen::size({390, 844});
    Frames(0.1);
    EXPECT_FALSE(Find("notices")->activeInTree());
}

TEST_F(NewsTest, ABrokenServiceIsAskedAgainSoon)
{
    head.Behave({{.path = "/announcement", .status = 500, .times = 1}});
    EnterLobby();
    Press("news");
    ASSERT_TRUE(Until([&] { return fetches() == 1 && !lobby().hasBlockingAction(); }));
    EXPECT_FALSE(Find("notices")->activeInTree());
    // After a failure six seconds are enough for the next press to ask again, where a good answer
    // would have been kept.
    Frames(6);
    Press("news");
    EXPECT_TRUE(Until([&] { return Find("notices")->activeInTree(); }));
    EXPECT_EQ(fetches(), 2);
}
