/*
 * Works the quest list and the reward windows as a player would, by pressing buttons and reading
 * the texts on the screen. Behave tells the practice web server how to answer certain paths, so a
 * test sets it before the step that asks; an empty list brings the ordinary answers back. The
 * lobby tests go through EnterLobby and then look at the scene with Read or wait for a message
 * with UntilTold. The last test joins a life instead and takes its reward there.
 */
#include "client/contracts/IPlayerService.h"
#include "client/contracts/ServiceLocator.h"
#include "client/head/UserAccountManager.h"
#include "client/lobby/rewards/RewardedSigninEventBrowserController.h"
#include "practice/head/WebServer.h"
#include "tests/play/FrontTest.h"

using testing::HasSubstr;

// The quests and the small rewards as players meet them between two lives, and the one that comes in a life.
struct RewardsTest : FrontTest
{
    // A balance below zero means that it is not known yet. The tests that compare with an earlier
    // balance need a real one, so reaching the scene is not enough.
    void EnterLobby(const std::string& login)
    {
        Begin(login);
        SignIn();
        ASSERT_TRUE(UntilIn("tempLobby"));
        ASSERT_TRUE(client.Until([] { return UserAccountManager::Current().soulPoints() >= 0; }));
    }
    // Gives the visible texts under an object, joined by a bar: "a", "" and "b" become "a|b". An
    // object that is missing or hidden reads as empty, which is why the tests take "" for a closed
    // window.
    std::string Read(std::string_view path)
    {
        std::string all;
        if (auto* object = Find(path); object && object->activeInTree())
            object->ForEach<engine::Text>(engine::Inactive::Leave,
                [&](engine::Text& text) { all += (all.empty() || text.text().empty() ? "" : "|") + text.text(); });
        return all;
    }
};

TEST_F(RewardsTest, QuestsThatAreBegunComeFirstAndThoseDoneLast)
{
    // The first rule holds for one question only, so the second attempt gets the list. The quests
    // come in an order unlike the one expected on the screen.
    servers.head.Behave(
        {{.path = "/user/quests", .status = 404, .times = 1}, {.path = "/user/quests", .body = R"({"quests": [
            {"name": "years_lived", "goalValue": 7, "currValue": 7},
            {"name": "tutorial_fire", "goalValue": 1, "currValue": 0},
            {"name": "Farming", "goalValue": 10, "currValue": 0},
            {"name": "Firestarting", "goalValue": 500, "currValue": 1},
            {"name": "Forestry", "goalValue": 30, "currValue": 20}]})"}});
    EnterLobby("lan");
    lobby().OnViewQuests();
    EXPECT_EQ(Read("panels/quests/inside/info"), "加载中……");
    // The count is taken when the lambda is made, so the wait ends with the next question the
    // server gets. The short time after it lets the failure reach the client.
    client.Until([&, asked = servers.head.questions().size()] { return servers.head.questions().size() > asked; });
    client.Frames(0.1);
    lobby().HidePanels();
    lobby().OnViewQuests(); // asks again after a failure
    ASSERT_TRUE(client.Until([&] { return !Read("panels/quests/inside/quests").empty(); }));
    std::string goals;
    for (auto& row : Find("panels/quests/inside/quests/view/content")->children())
        goals += row->child("gauge/value")->Get<engine::Text>()->text() + ", ";
    // Forestry at 20 of 30 is further on than Firestarting at 1 of 500, Farming has not begun and
    // years_lived is done. Five quests were sent but four rows appear: tutorial_fire is not shown.
    EXPECT_EQ(goals, "20 / 30, 1 / 500, 0 / 10, 已完成, ");
}

TEST_F(RewardsTest, TheCalendarOffersTodaysReward)
{
    servers.head.Behave({{.path = "signinevent",
        .body = R"({"rewards": [5, 5, 10], "daysSigned": 0, "signedToday": false, "titleText": ""})"}});
    EnterLobby("somebody new");
    // Nothing was pressed: for this player the calendar opens by itself.
    ASSERT_TRUE(client.Until([&] { return !Read("rewards/calendar/panel").empty(); }));
    // Shows a calendar of three days and gives one letter for each. The lock is looked at first,
    // so a locked day counts as locked whatever its button says.
    auto open = [&](int signedDays, bool today)
    {
        auto& calendar = *Find("rewards/calendar")->Get<RewardedSigninEventBrowserController>();
        calendar.Show({.rewards = {1, 2, 3}, .daysSigned = signedDays, .signedToday = today, .titleText = "May"}, {});
        std::string days; // claimed, open or locked
        for (auto& day : Find("rewards/calendar/panel/days/view/content/grid")->children())
            days += day->child("lock")->active() ? 'l' : day->Get<engine::Button>()->interactable() ? 'o' : 'c';
        return days;
    };
    // With two days signed, the third is open as long as today is not among them, and locked once
    // it is. With all three signed there is nothing left to open.
    EXPECT_EQ(open(0, false), "oll");
    EXPECT_EQ(open(2, false), "cco");
    EXPECT_EQ(open(2, true), "ccl");
    EXPECT_EQ(open(3, true), "ccc");
    // Hidden, so that the wait below sees the window which the button opens and not this one.
    Find("rewards/calendar")->active(false);

    const int before = UserAccountManager::Current().soulPoints();
    Press("purse/calendar");
    ASSERT_TRUE(client.Until([&] { return !Read("rewards/calendar/panel").empty(); }));
    // The window now shows the server's rewards again, whose first day is worth 5.
    Find("rewards/calendar/panel/days/view/content/grid")->children()[0]->Get<engine::Button>()->Click();
    EXPECT_THAT(UntilTold(), HasSubstr("5 x"));
    EXPECT_EQ(UserAccountManager::Current().soulPoints(), before + 5);
    EXPECT_EQ(Read("purse/amount"), std::to_string(before + 5));
}

TEST_F(RewardsTest, AGiftThatFailsIsOfferedAgainNextTime)
{
    // The offer itself still arrives; it is the claim made by accepting it that fails.
    servers.head.Behave({{.path = "/user/acquiresp", .status = 500}});
    EnterLobby("lan");
    EXPECT_THAT(UntilTold(), HasSubstr("新的奖励"));
    popUp()->OnAccept();
    EXPECT_THAT(UntilTold(), HasSubstr("出错了"));
    popUp()->Close();

    // The answer succeeds but lacks the new balance. It is treated as an error, and the 20 points
    // are not added on the client's side.
    servers.head.Behave({{.path = "/user/acquiresp", .body = R"({"delta": 20})"}}); // and no balance
    const int before = UserAccountManager::Current().soulPoints();
    // Loading the lobby again is enough to bring the offer back, without another sign-in.
    client.program.runtime.LoadScene("tempLobby");
    client.Frames(0.1);
    EXPECT_THAT(UntilTold(), HasSubstr("新的奖励"));
    popUp()->OnAccept();
    EXPECT_THAT(UntilTold(), HasSubstr("出错了"));
    EXPECT_EQ(UserAccountManager::Current().soulPoints(), before);
    popUp()->Close();

    servers.head.Behave({});
    client.program.runtime.LoadScene("tempLobby");
    client.Frames(0.1);
    EXPECT_THAT(UntilTold(), HasSubstr("新的奖励"));
    popUp()->OnAccept();
    EXPECT_THAT(UntilTold(), HasSubstr("20 x"));
    EXPECT_EQ(UserAccountManager::Current().claimableSubscriptionSpReward(), 0);
}

TEST_F(RewardsTest, WhoeverWaitsIsNeverStuckBehindTheWindow)
{
    EnterLobby("practice");
    // Opens the window, starts the wait and lets it run out. The count starts at 45, so after 44.8
    // seconds the remaining 0.2 is shown as 1; another 1.2 seconds lead past the end. The spaces
    // around the 1 keep 11 or 21 from matching.
    auto wait = [&]
    {
        // Presses again at each try until the window is there; the comma drops what Press returns.
        client.Until([&] { return Press("purse/more"), !Read("rewards/patience").empty(); });
        Press("rewards/patience/panel/choice/watch");
        EXPECT_THAT(Read("rewards/patience"), HasSubstr("45"));
        client.Frames(44.8);
        EXPECT_THAT(Read("rewards/patience"), HasSubstr(" 1 "));
        client.Frames(1.2);
    };
    servers.head.Behave({{.path = "/user/acquiresp", .status = 500}});
    wait();
    EXPECT_THAT(UntilTold(), HasSubstr("出错了"));
    EXPECT_EQ(Read("rewards/patience"), "");
    popUp()->Close();

    servers.head.Behave({{.path = "/user/acquiresp", .late = std::chrono::seconds(2)}});
    wait();
    // The window does not stay open for an answer that is slow to come: it closes and says so.
    client.Frames(61);
    EXPECT_THAT(UntilTold(), HasSubstr("响应较慢"));
    EXPECT_EQ(Read("rewards/patience"), "");
    popUp()->Close();

    servers.head.Behave({});
    wait();
    EXPECT_TRUE(client.Until([&] { return Shows("你获得了奖励"); }));
    // After a success the button closes the window, while after the two failures above it was
    // already gone.
    Press("rewards/patience/panel/choice/cancel");
    EXPECT_EQ(Read("rewards/patience"), "");
}

TEST_F(RewardsTest, SomebodyWhoHasLivedLongEnoughClaimsAReward)
{
    servers.EnterLife("practice");
    ASSERT_TRUE(client.UntilJoined());
    auto& player = *Game::ServiceLocator::Get<Game::Services::IPlayerService>();
    const int before = player.soulPoints();
    EXPECT_EQ(Read("reward/claim"), "");
    client.program.runtime.Find<IClientCmdHandler>()->ConsoleCommand("age 25");
    ASSERT_TRUE(client.Until([&] { return Read("reward/claim") == "+5"; }));
    Press("reward/claim");
    // The button and the balance may change in different frames, so each is waited for by itself.
    EXPECT_TRUE(client.Until([&] { return Read("reward/claim").empty(); }));
    EXPECT_TRUE(client.Until([&] { return player.soulPoints() == before + 5; }));
}
