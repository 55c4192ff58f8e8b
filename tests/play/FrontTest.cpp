#include "tests/play/FrontTest.h"

#include "practice/head/WebServer.h"

using testing::ElementsAre;
using testing::HasSubstr;

// From the first picture into a life, and all that can be in the way.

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

TEST_F(FrontTest, WhoeverHoldsTheScreenHearsOnceThatItCanBeTurned)
{
    Begin();
    client.program.input.touchscreenPresent = true;
    for (bool isTold : {true, false})
    {
        SignIn();
        ASSERT_TRUE(UntilIn("tempLobby"));
        EXPECT_EQ(Find("turning")->active(), isTold);
        client.program.runtime.LoadScene("entry");
        ASSERT_TRUE(UntilIn("entry"));
    }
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

TEST_F(FrontTest, EachTroubleOfTheHeadServerHasItsWordsAndAWayOn)
{
    Begin();
    SignIn();
    struct
    {
        practice::Trouble trouble;
        const char* told;
    } cases[] = {
        {{.hangUp = true}, "连接不上服务器"},
        {{.status = 500}, "连接不上服务器"},
        {{.body = "<html>"}, "连接不上服务器"},
        {{.body = R"({"success": false})"}, "连接不上服务器"},
        {{.status = 464, .body = R"({"reason": "old", "version": 1})"}, "服务器正在升级"},
    };
    for (auto& [trouble, told] : cases)
    {
        trouble.path = "/authenticate/cnzq";
        servers.head.Behave({trouble});
        if (popUp()->isShowing())
            popUp()->OnAccept(); // again
        EXPECT_THAT(UntilTold(), HasSubstr(told));
    }
    servers.head.Behave({});
    popUp()->OnAccept();
    EXPECT_TRUE(UntilIn("tempLobby"));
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

TEST_F(FrontTest, NonsenseFromTheHeadServerIsOutlived)
{
    std::vector<practice::Trouble> troubles;
    for (const char* path : {"renew", "/user/stats", "/gameserver/list", "/notices", "signinevent", "allowance"})
        for (const char* body : {"<html>", "null", R"({"tribes": [null, {}], "token": 5})"})
            troubles.push_back({.path = path, .body = body, .times = 1});
    servers.head.Behave(troubles);
    Begin();
    SignIn();
    ASSERT_TRUE(UntilIn("tempLobby"));
    Press("play");
    Press("owning");
    EXPECT_TRUE(client.Until([&] { return Find("tribe_2/play") != nullptr; }));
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
