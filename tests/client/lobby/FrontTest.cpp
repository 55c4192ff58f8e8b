/*
 * Follows a player from the entry scene through signing in to the lobby, and on to settings, lists
 * and signing out. Each test first tells the practice head server how to misbehave, then presses
 * buttons and waits for a scene or for words in a pop-up. What matters is that each trouble is
 * told, that a way on remains, and that nothing is asked or told again without need. The end
 * covers ILobby::Wait, through which panels run their actions one at a time.
 */
#include "client/head/AuthenticationManager.h"
#include "client/head/HeadService.h"
#include "client/lobby/GoBack.h"
#include "tests/client/lobby/LobbyFixture.h"

using testing::ElementsAre;
using testing::HasSubstr;

// From the first picture into the lobby, and all that can be in the way.

TEST_F(LobbyTest, WhoeverHoldsTheScreenHearsOnceThatItCanBeTurned)
{
    Begin();
    input.touchscreenPresent = true;
    // The second pass goes through the entry scene again in the same run, and the hint must not
    // come back.
    for (bool isTold : {true, false})
    {
        SignIn();
        ASSERT_TRUE(UntilIn("tempLobby"));
        EXPECT_EQ(Find("turning")->active(), isTold);
        runtime->LoadScene("entry");
        ASSERT_TRUE(UntilIn("entry"));
    }
}

TEST_F(LobbyTest, ARefusedLoginAsksForTheClickAgain)
{
    Begin("practice", Mood::refuse);
    SignIn();
    // The refusal loads the entry scene a second time, where the click is asked for anew.
    ASSERT_TRUE(Until([&] { return scenes.size() == 2; }));
    EXPECT_THAT(scenes, ElementsAre("entry", "entry"));
    EXPECT_TRUE(Until([&] { return Shows("点击登录"); }));
}

TEST_F(LobbyTest, EachTroubleOfTheHeadServerHasItsWordsAndAWayOn)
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
        head.Behave({trouble});
        // Accepting means trying again, so the next trouble has to be set before it. In the first
        // round no window is open yet, and SignIn above has made the attempt.
        if (popUp()->isShowing())
            popUp()->OnAccept(); // again
        EXPECT_THAT(UntilTold(), HasSubstr(told));
    }
    // With no trouble left, the same button that repeated the failures leads into the lobby.
    head.Behave({});
    popUp()->OnAccept();
    EXPECT_TRUE(UntilIn("tempLobby"));
}

TEST_F(LobbyTest, AnExpiredLoginIsMadeAnewWithoutALoop)
{
    // Refused a single time: the client returns to the entry scene, and the second attempt gets
    // through.
    head.Behave({{.path = "/authenticate/cnzq", .status = 401, .times = 1}});
    Begin();
    SignIn();
    ASSERT_TRUE(Until([&] { return scenes.size() == 2; }));
    SignIn();
    ASSERT_TRUE(UntilIn("tempLobby"));

    // Later the token is refused, or this client's version
    for (auto [status, told] : {std::pair(401, "登录已过期"), std::pair(464, "服务器已升级")})
    {
        head.Behave({{.path = "/user/stats", .status = status}});
        lobby().FetchLiteUserStats();
        EXPECT_THAT(UntilTold(), HasSubstr(told));
        Frames(3); // the lobby's own question may have gone out before the token was renewed
        // After the refusal has been told, the count must stand still: the lobby may not go on
        // asking behind the window.
        const int asked = Asked("/user/stats");
        EXPECT_GT(asked, 0);
        Frames(3);
        EXPECT_EQ(Asked("/user/stats"), asked);
        // Cleared before the window is accepted, so that the new login isn't refused too.
        head.Behave({});
        popUp()->OnAccept();
        ASSERT_TRUE(UntilIn("entry"));
        SignIn();
        ASSERT_TRUE(UntilIn("tempLobby"));
    }
}

static engine::Routine AskForLostPurchases() { co_await HeadService::RestoreUndeliveredProduct(30); }

TEST_F(LobbyTest, ALateRefusalIsNotForTheNextAccount)
{
    EnterLobby();
    // The 401 for the first account is held back for 20 seconds, long enough for another account
    // to sign in meanwhile.
    head.Behave({{.path = "/user/restorepurchase", .status = 401, .late = std::chrono::seconds(20)}});
    HeadService::Current().Start(AskForLostPurchases());
    EnterLobby("lan");
    EXPECT_THAT(UntilTold(), HasSubstr("奖励"));
    popUp()->Close();
    // Time for the late refusal to arrive. It must neither open a window nor throw the second
    // account out of the lobby.
    Frames(20);
    EXPECT_EQ(Read("pop ups"), "");
    EXPECT_EQ(runtime->sceneName(), "tempLobby");
}

TEST_F(LobbyTest, MaintenanceKeepsOutAndSignsOut)
{
    const std::string notice = R"({"code": 0, "message": "", "result": {"content": "until noon"}})";
    // Given out once, so the next click gets past it.
    head.Behave({{.path = "/maint_notice", .body = notice, .times = 1}});
    Begin();
    SignIn();
    EXPECT_THAT(UntilTold(), HasSubstr("until noon"));
    popUp()->Close();
    Press("click");
    ASSERT_TRUE(UntilIn("tempLobby"));

    // In the lobby the notice is told while the regular notices fail, and closing it leads back to
    // the entry scene.
    head.Behave({{.path = "/gameserver/notices", .status = 500}, {.path = "/maint_notice", .body = notice}});
    EXPECT_THAT(UntilTold(), HasSubstr("until noon"));
    popUp()->Close();
    EXPECT_TRUE(UntilIn("entry"));
}

TEST_F(LobbyTest, NonsenseFromTheHeadServerIsOutlived)
{
    std::vector<practice::Trouble> troubles;
    // Six paths with three bodies each make 18 troubles. Each occurs once, so a client that keeps
    // asking gets proper answers in the end.
    for (const char* path : {"renew", "/user/stats", "/gameserver/list", "/notices", "signinevent", "allowance"})
        for (const char* body : {"<html>", "null", R"({"tribes": [null, {}], "token": 5})"})
            troubles.push_back({.path = path, .body = body, .times = 1});
    head.Behave(troubles);
    Begin();
    SignIn();
    ASSERT_TRUE(UntilIn("tempLobby"));
    Press("play");
    Press("owning");
    EXPECT_TRUE(Until([&] { return Find("tribe_2/play") != nullptr; }));
}

// A life that is left open is in every list.
TEST_F(LobbyTest, TheLastClanIsFoundBesideAnOpenLife)
{
    // The first tribe has an open life but its clan has ended; the clan of tribe 4 goes on. The 8
    // players show that tribe 4 was picked and not simply the first entry.
    head.Behave({{.path = "/gameserver/list", .body = R"({"tribes": [
        {"tribeId": 1, "status": "open_session", "gameMode": "normal", "latestClan": {"id": 4, "ended": true}},
        {"tribeId": 4, "status": "online", "gameMode": "normal", "players": 8, "maxPlayers": 40,
            "latestClan": {"id": 5, "ended": false}}], "ownerlessIds": [4], "pollTime": 5})"}});
    EnterLobby();
    Press("play");
    Press("communal");
    EXPECT_TRUE(Until([&] { return Shows("有 8 位玩家在线"); }));
}

TEST_F(LobbyTest, AShutdownIsAnnouncedOnce)
{
    head.Behave({{.path = "/gameserver/notices", .body = R"({"id": 7, "type": "shutdown", "arg_in_x_seconds": 61})"}});
    Begin();
    SignIn();
    ASSERT_TRUE(UntilIn("tempLobby"));
    // 61 seconds are told as 2 minutes, so the time is rounded up.
    EXPECT_THAT(UntilTold(), HasSubstr("2 分钟"));
    popUp()->Close();
    // Waits until the lobby has asked the server again. The same notice, with id 7, must not open
    // a second window.
    Until([&, asked = head.questions().size()] { return head.questions().size() > asked; });
    EXPECT_FALSE(popUp()->isShowing());
}

TEST_F(LobbyTest, SomebodyBannedSeesOnlyThat)
{
    Begin("banned");
    SignIn();
    ASSERT_TRUE(UntilIn("tempLobby"));
    EXPECT_THAT(UntilTold(), HasSubstr("2035-01-05"));
}

TEST_F(LobbyTest, NoKeySignsInWhoHasNotAgreed)
{
    Begin();
    // Selects the button and uses the key, a way that could get round the box for the agreement.
    // The first call has to stay in the entry scene, the second, after the box is checked, goes
    // on.
    auto enter = [this]
    {
        ASSERT_TRUE(Until([this] { return Shows("点击登录"); }));
        ui->Select(Find("click"));
        Key("enter");
        Frames(2);
    };
    enter();
    EXPECT_EQ(runtime->sceneName(), "entry");
    Press("check");
    enter();
    EXPECT_TRUE(UntilIn("tempLobby"));
}

TEST_F(LobbyTest, SigningOutIsOfferedWhereThePublisherCanDoIt)
{
    EnterLobby();
    for (bool can : {true, false})
    {
        // Set before the settings are opened. The second round shows that the button follows the
        // value at each opening.
        AuthenticationManager::Current().supportLogout = can;
        Press("others/settings");
        EXPECT_EQ(Find("log out")->active(), can);
        GoBack();
    }
}

TEST_F(LobbyTest, TheWayBackClosesOneThingAfterTheOtherAndAsksOnce)
{
    EnterLobby();
    // The question about leaving is looked for below the kept root, apart from the lobby's own
    // pop-up.
    auto asksToLeave = [this]
    {
        Frames(0.1);
        return runtime->keptRoot().GetInChildren<PopUpController>() != nullptr;
    };
    Press("others/settings");
    // Opened on top of the settings, so the first GoBack closes this and leaves the settings
    // alone.
    lobby().Tell("OK");
    GoBack();
    EXPECT_FALSE(popUp()->isShowing());
    const std::string menu = "panels/settings/panel/inside/menu/";
    Press(menu + "list/view/content/buttons/about");
    GoBack();
    EXPECT_FALSE(Find(menu + "about")->active());
    EXPECT_TRUE(Find("panels/settings")->active());
    GoBack();
    EXPECT_FALSE(Find("panels/settings")->active());
    EXPECT_FALSE(asksToLeave());
    GoBack();
    EXPECT_TRUE(asksToLeave());
    // While the question is open, going back takes it away instead of asking twice.
    GoBack();
    EXPECT_FALSE(asksToLeave());
}

// --- What panels can rely on

static engine::Routine Wait(double seconds) { co_await engine::Seconds(seconds); }
static engine::Routine EndAtOnce() { co_return; }
// The co_return is never reached but makes this a coroutine, so the exception is thrown inside the
// routine and not at the call that creates it.
static engine::Routine Fail()
{
    throw std::runtime_error("broken");
    co_return;
}

// The routine can outlive the call that made it. So it owns the action, while the lobby and the
// string are pointers and have to last until it ends.
static engine::Routine Note(ILobby* lobby, engine::Routine action, double patience, std::string* told)
{
    auto waited = co_await lobby->Wait(std::move(action), patience);
    *told += waited ? "done " : std::string(engine::EnumNames<EHeadError>::Of(waited.error())) + " ";
}

TEST_F(LobbyTest, PanelsWaitForOneActionAtATime)
{
    Begin();
    SignIn();
    ASSERT_TRUE(UntilIn("tempLobby"));
    Frames(0.1);
    std::string told;
    ILobby& lobby = this->lobby();
    auto wait = [&](engine::Routine action, double patience)
    { return lobby.Start(Note(&lobby, std::move(action), patience, &told)); };

    wait(EndAtOnce(), 9);
    // An action that throws ends Note before it can add a word, yet it must not leave the lobby
    // blocked.
    wait(Fail(), 9);
    EXPECT_FALSE(lobby.hasBlockingAction());

    // The first action needs 5 seconds but is given 1. The second is turned away at once as busy,
    // so "busy" stands before "too_late".
    wait(Wait(5), 1);
    wait(EndAtOnce(), 9);
    EXPECT_TRUE(lobby.hasBlockingAction());
    Frames(2);
    EXPECT_FALSE(lobby.hasBlockingAction());

    engine::RoutineHandle dropped = wait(Wait(5), 9);
    EXPECT_TRUE(lobby.hasBlockingAction());
    // Stopping a waiting routine must free the lobby too, and it adds nothing to what was told.
    dropped.Stop();
    EXPECT_FALSE(lobby.hasBlockingAction());
    EXPECT_EQ(told, "done busy too_late ");
}
