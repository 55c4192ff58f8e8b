#include "client/app/PracticeServers.h"
#include "client/china/SDKManager.h"
#include "client/china/StandInSdk.h"
#include "client/head/TribeSlotManager.h"
#include "client/kit/dialogs/PopUpController.h"
#include "client/lobby/ILobby.h"
#include "client/session/servers/GameServerManager.h"
#include "engine/ui/Button.h"
#include "engine/ui/Toggle.h"
#include "practice/head/WebServer.h"
#include "tests/play/Client.h"

#include <gmock/gmock.h>

using Mood = StandInSdk::Mood;
using testing::ElementsAre;
using testing::HasSubstr;

// From the first picture into a life, and all that can be in the way.
struct FrontTest : testing::Test
{
    Client client;
    PracticeServers servers{""};

    void Begin(const std::string& login = "practice", Mood mood = Mood::good)
    {
        SDKManager::sdk = std::make_unique<StandInSdk>(login, mood);
        client.program.runtime.LoadScene("entry");
    }

    // What is in the scene under the end of a path.
    engine::SceneObject* Find(std::string_view path)
    {
        size_t slash = path.find('/');
        engine::SceneObject* found = client.program.runtime.sceneRoot().FindDeep(path.substr(0, slash));
        return found && slash != path.npos ? found->child(path.substr(slash + 1)) : found;
    }
    void Press(std::string_view path)
    {
        ASSERT_TRUE(client.Until([&] { return Find(path) && Find(path)->activeInTree(); })) << path;
        if (auto* button = Find(path)->Get<engine::Button>())
            button->Click();
        else if (auto* toggle = Find(path)->Get<engine::Toggle>())
            toggle->isOn(true);
        else
            Find(path)->Get<SkinnableButton>()->Click();
    }
    void SignIn()
    {
        Press("check");
        Press("click");
    }
    bool UntilIn(const std::string& scene)
    {
        return client.Until([&] { return client.scene() == scene; });
    }
    std::string UntilTold()
    {
        client.Until([&] { return popUp() && popUp()->isShowing(); });
        return popUp()->window()->Content().text();
    }
    PopUpController* popUp() { return client.program.runtime.sceneRoot().GetInChildren<PopUpController>(); }
    ILobby& lobby() { return *client.program.runtime.sceneRoot().GetInChildren<ILobby>(); }
    bool Shows(std::string_view words)
    {
        auto texts = client.program.runtime.sceneRoot().GetAllInChildren<engine::Text>();
        return std::any_of(texts.begin(), texts.end(),
            [&](engine::Text* text) { return text->text().find(words) != std::string::npos; });
    }
};

TEST_F(FrontTest, AStrangerAgreesSignsInAndLives)
{
    Begin("somebody new");
    Press("click"); // not before agreeing
    client.Frames(1);
    EXPECT_EQ(client.scene(), "entry");
    SignIn();
    ASSERT_TRUE(UntilIn("tempLobby"));
    Press("play");
    Press("tribe_-1/play"); // the tutorial comes first
    ASSERT_TRUE(client.UntilJoined());
    EXPECT_THAT(client.scenes, ElementsAre("entry", "tempLobby", "game"));
    EXPECT_EQ(GameServerManager::Current().selected->joinToken, "tutorial_basics");
}

TEST_F(FrontTest, ASleepingTribeWakes)
{
    Begin();
    SignIn();
    Press("play");
    Press("owning");
    Press("tribe_2/play");
    ASSERT_TRUE(client.UntilJoined());
    EXPECT_EQ(GameServerManager::Current().selected->joinToken, "member");
}

TEST_F(FrontTest, AnInvitationLetsAGuestIn)
{
    Begin("somebody new");
    SignIn();
    Press("code");
    for (auto [code, answer] : {std::pair("NONE11", "无效"), std::pair("GUES22", "停用"), std::pair("GUES11", "访客")})
    {
        ASSERT_TRUE(client.Until([&] { return Find("line/code") && Find("find") && Find("find")->activeInTree(); }));
        client.program.runtime.sceneRoot().GetInChildren<engine::InputField>()->text(code);
        Press("find");
        EXPECT_TRUE(client.Until([&, answer = answer] { return Shows(answer); })) << code;
    }
    Press("answer/tribe/play");
    ASSERT_TRUE(client.UntilJoined());
    EXPECT_EQ(GameServerManager::Current().selected->joinToken, "guest");
    EXPECT_EQ(TribeSlotManager::Current().cachedGuestInvitationCode(), "GUES11");
}

TEST_F(FrontTest, ARefusedLoginAsksForTheClickAgain)
{
    Begin("practice", Mood::refuse);
    SignIn();
    ASSERT_TRUE(client.Until([&] { return client.scenes.size() == 2; }));
    EXPECT_THAT(client.scenes, ElementsAre("entry", "entry"));
    EXPECT_TRUE(client.Until([&] { return Shows("点击登录"); }));
}

TEST_F(FrontTest, AnExpiredLoginIsMadeAnewWithoutALoop)
{
    servers.head.Behave({{.path = "/authenticate/cnzq", .status = 401, .times = 1}});
    Begin();
    SignIn();
    ASSERT_TRUE(client.Until([&] { return client.scenes.size() == 2; }));
    SignIn();
    ASSERT_TRUE(UntilIn("tempLobby"));

    servers.head.Behave({{.path = "/user/stats", .status = 401}}); // later the token is refused
    lobby().FetchLiteUserStats();
    EXPECT_THAT(UntilTold(), HasSubstr("登录已过期"));
    servers.head.Behave({});
    popUp()->OnAccept();
    ASSERT_TRUE(UntilIn("entry"));
    SignIn();
    EXPECT_TRUE(UntilIn("tempLobby"));
}

TEST_F(FrontTest, MaintenanceKeepsOutAndSignsOut)
{
    const std::string notice = R"({"code": 0, "message": "", "result": {"content": "until noon"}})";
    servers.head.Behave({{.path = "/maint_notice", .body = notice, .times = 1}});
    Begin();
    SignIn();
    EXPECT_THAT(UntilTold(), HasSubstr("until noon"));
    popUp()->Close();
    Press("click");
    ASSERT_TRUE(UntilIn("tempLobby"));

    servers.head.Behave({{.path = "/gameserver/notices", .status = 500}, {.path = "/maint_notice", .body = notice}});
    EXPECT_THAT(UntilTold(), HasSubstr("until noon"));
    popUp()->Close();
    EXPECT_TRUE(UntilIn("entry"));
}

TEST_F(FrontTest, AShutdownIsAnnouncedOnce)
{
    servers.head.Behave(
        {{.path = "/gameserver/notices", .body = R"({"id": 7, "type": "shutdown", "arg_in_x_seconds": 61})"}});
    Begin();
    SignIn();
    ASSERT_TRUE(UntilIn("tempLobby"));
    EXPECT_THAT(UntilTold(), HasSubstr("2 分钟"));
    popUp()->Close();
    client.Until([&, asked = servers.head.questions().size()] { return servers.head.questions().size() > asked; });
    EXPECT_FALSE(popUp()->isShowing());
}

TEST_F(FrontTest, SomebodyBannedSeesOnlyThat)
{
    Begin("banned");
    SignIn();
    ASSERT_TRUE(UntilIn("tempLobby"));
    EXPECT_THAT(UntilTold(), HasSubstr("2035-01-05"));
}

// --- What panels can rely on

static engine::Routine Wait(double seconds) { co_await engine::Seconds(seconds); }
static engine::Routine EndAtOnce() { co_return; }
static engine::Routine Fail()
{
    throw std::runtime_error("broken");
    co_return;
}

TEST_F(FrontTest, PanelsWaitForOneActionAtATime)
{
    Begin();
    SignIn();
    ASSERT_TRUE(UntilIn("tempLobby"));
    client.Frames(0.1);
    std::string told;
    auto tell = [&](const char* what) { return [&told, what] { told += what; }; };
    ILobby& lobby = this->lobby();

    EXPECT_TRUE(lobby.TryStartBlockingAction(EndAtOnce(), 9, tell("first ")));
    EXPECT_TRUE(lobby.TryStartBlockingAction(Fail(), 9, tell("failed ")));
    EXPECT_FALSE(lobby.hasBlockingAction());

    EXPECT_TRUE(lobby.TryStartBlockingAction(Wait(5), 1, tell("wrong "), tell("late ")));
    EXPECT_FALSE(lobby.TryStartBlockingAction(EndAtOnce(), 9, tell("refused ")));
    EXPECT_TRUE(lobby.TryStartBlockingAction(EndAtOnce(), 9, tell("beside "), {}, true));
    EXPECT_TRUE(lobby.hasBlockingAction());
    client.Frames(6);
    EXPECT_FALSE(lobby.hasBlockingAction());
    EXPECT_EQ(told, "first failed beside late ");
}
