/*
 * Plays a visitor in the lobby against a practice head server, and compares the screen and the
 * account with what that server was told to answer. A list given to head.Behave replaces the one
 * before, so a test can change the server's mood between two steps. Answers come as frames pass,
 * which is why the tests wait with Until or UntilTold before they read. Balances are compared with
 * a number noted earlier in the same test.
 */
#include "client/head/UserAccountManager.h"
#include "client/lobby/rewards/RewardedSigninEventBrowserController.h"
#include "tests/client/lobby/LobbyFixture.h"

using testing::HasSubstr;

// The quests and the small rewards as players meet them between two lives.
using RewardsTest = LobbyTest;

TEST_F(RewardsTest, QuestsThatAreBegunComeFirstAndThoseDoneLast)
{
    // The first entry is used up by one question, so the panel fails once and then gets its list.
    head.Behave({{.path = "/user/quests", .status = 404, .times = 1}, {.path = "/user/quests", .body = R"({"quests": [
            {"name": "years_lived", "goalValue": 7, "currValue": 7},
            {"name": "tutorial_fire", "goalValue": 1, "currValue": 0},
            {"name": "Farming", "goalValue": 10, "currValue": 0},
            {"name": "Firestarting", "goalValue": 500, "currValue": 1},
            {"name": "Forestry", "goalValue": 30, "currValue": 20}]})"}});
    EnterLobby("lan");
    lobby().OnViewQuests();
    EXPECT_EQ(Read("panels/quests/inside/info"), "加载中……");
    // The count is taken when the lambda is made, so this ends with the next question that reaches
    // the server. The frames after it bring the 404 to the panel before it is closed.
    Until([&, asked = head.questions().size()] { return head.questions().size() > asked; });
    Frames(0.1);
    lobby().HidePanels();
    lobby().OnViewQuests(); // asks again after a failure
    ASSERT_TRUE(Until([&] { return !Read("panels/quests/inside/quests").empty(); }));
    std::string goals;
    for (auto& row : Find("panels/quests/inside/quests/view/content")->children())
        goals += row->child("gauge/value")->Get<engine::Text>()->text() + ", ";
    // Five quests give four rows: tutorial_fire at 0 of 1 is left out. Of the two begun, 20 / 30
    // stands before 1 / 500, and the one at 7 of 7 shows a word in place of its numbers.
    EXPECT_EQ(goals, "20 / 30, 1 / 500, 0 / 10, 已完成, ");
}

TEST_F(RewardsTest, TheCalendarOffersTodaysReward)
{
    head.Behave({{.path = "signinevent",
        .body = R"({"rewards": [5, 5, 10], "daysSigned": 0, "signedToday": false, "titleText": ""})"}});
    EnterLobby("somebody new");
    ASSERT_TRUE(Until([&] { return !Read("rewards/calendar/panel").empty(); }));
    auto open = [&](int signedDays, bool today)
    {
        auto& calendar = *Find("rewards/calendar")->Get<RewardedSigninEventBrowserController>();
        calendar.Show({.rewards = {1, 2, 3}, .daysSigned = signedDays, .signedToday = today, .titleText = "May"}, {});
        std::string days; // claimed, open or locked
        for (auto& day : Find("rewards/calendar/panel/days/view/content/grid")->children())
            days += day->child("lock")->active() ? 'l' : day->Get<engine::Button>()->interactable() ? 'o' : 'c';
        return days;
    };
    EXPECT_EQ(open(0, false), "oll");
    EXPECT_EQ(open(2, false), "cco");
    // Two days are signed. While today is unsigned the third day is open; once today is signed the
    // same third day waits behind its lock.
    EXPECT_EQ(open(2, true), "ccl");
    EXPECT_EQ(open(3, true), "ccc");
    // Read gives nothing for a hidden object, so the next wait proves that the button opened the
    // calendar again.
    Find("rewards/calendar")->active(false);

    const int before = UserAccountManager::Current().soulPoints();
    Press("purse/calendar");
    ASSERT_TRUE(Until([&] { return !Read("rewards/calendar/panel").empty(); }));
    Find("rewards/calendar/panel/days/view/content/grid")->children()[0]->Get<engine::Button>()->Click();
    EXPECT_THAT(UntilTold(), HasSubstr("5 x"));
    EXPECT_EQ(UserAccountManager::Current().soulPoints(), before + 5);
    EXPECT_EQ(Read("purse/amount"), std::to_string(before + 5));
}

TEST_F(RewardsTest, AGiftThatFailsIsOfferedAgainNextTime)
{
    head.Behave({{.path = "/user/acquiresp", .status = 500}});
    EnterLobby("lan");
    EXPECT_THAT(UntilTold(), HasSubstr("新的奖励"));
    popUp()->OnAccept();
    EXPECT_THAT(UntilTold(), HasSubstr("出错了"));
    popUp()->Close();

    // Without .heard the server books nothing, so the gift is still there for the third visit. An
    // answer that lacks the balance counts as a failure, and the account keeps its old number.
    head.Behave({{.path = "/user/acquiresp", .body = R"({"delta": 20})"}}); // and no balance
    const int before = UserAccountManager::Current().soulPoints();
    runtime->LoadScene("tempLobby");
    Frames(0.1);
    EXPECT_THAT(UntilTold(), HasSubstr("新的奖励"));
    popUp()->OnAccept();
    EXPECT_THAT(UntilTold(), HasSubstr("出错了"));
    EXPECT_EQ(UserAccountManager::Current().soulPoints(), before);
    popUp()->Close();

    head.Behave({});
    runtime->LoadScene("tempLobby");
    Frames(0.1);
    EXPECT_THAT(UntilTold(), HasSubstr("新的奖励"));
    popUp()->OnAccept();
    EXPECT_THAT(UntilTold(), HasSubstr("20 x"));
    EXPECT_EQ(UserAccountManager::Current().claimableSubscriptionSpReward(), 0);
}

TEST_F(RewardsTest, AGiftWhoseAnswerIsLostIsInTheBalance)
{
    EnterLobby("lan");
    const int before = UserAccountManager::Current().soulPoints();
    // The server hears the request and books 20, but the client gets a timeout in place of an
    // answer. The new balance therefore has to be asked for afterwards.
    head.Behave({{.path = "/user/acquiresp", .hangUp = true, .heard = true}});
    EXPECT_THAT(UntilTold(), HasSubstr("新的奖励"));
    popUp()->OnAccept();
    EXPECT_THAT(UntilTold(), HasSubstr("网络"));
    EXPECT_TRUE(Until([&] { return UserAccountManager::Current().soulPoints() == before + 20; }));
    EXPECT_EQ(UserAccountManager::Current().claimableSubscriptionSpReward(), 0);
}

TEST_F(RewardsTest, ALateBalanceNeverReplacesANewerOne)
{
    head.Behave({{.path = "/user/stats", .status = 401, .late = std::chrono::seconds(2), .times = 1}});
    EnterLobby("lan"); // the token has been renewed by then
    const int before = UserAccountManager::Current().soulPoints();
    // This answer holds 1 point and takes three seconds. The gift is accepted meanwhile, and the
    // four seconds below let the old answer land; if it were believed, the balance would fall to
    // 1.
    head.Behave({{.path = "/user/stats",
        .body = R"({"id": 2, "soulPoints": 1})",
        .late = std::chrono::seconds(3),
        .times = 1}});
    lobby().FetchLiteUserStats();
    EXPECT_THAT(UntilTold(), HasSubstr("新的奖励"));
    popUp()->OnAccept();
    EXPECT_THAT(UntilTold(), HasSubstr("20 x"));
    Frames(4);
    EXPECT_EQ(UserAccountManager::Current().soulPoints(), before + 20);
}

TEST_F(RewardsTest, NeitherDoesTheFirstOne)
{
    head.Behave({{.path = "signinevent", .body = R"({"rewards": [5], "daysSigned": 0, "signedToday": false})"},
        {.path = "/user/stats", .body = R"({"id": 1, "soulPoints": 1})", .late = std::chrono::seconds(4), .times = 1}});
    Begin("somebody new");
    SignIn();
    ASSERT_TRUE(Until([&] { return !Read("rewards/calendar/panel").empty(); }));
    Find("rewards/calendar/panel/days/view/content/grid")->children()[0]->Get<engine::Button>()->Click();
    EXPECT_THAT(UntilTold(), HasSubstr("5 x"));
    const int claimed = UserAccountManager::Current().soulPoints();
    // The first balance is four seconds late, so it arrives within these eight, after the
    // calendar's reward has been counted.
    Frames(8);
    EXPECT_EQ(UserAccountManager::Current().soulPoints(), claimed);
}

TEST_F(RewardsTest, WhoeverWaitsIsNeverStuckBehindTheWindow)
{
    EnterLobby("practice");
    const int before = UserAccountManager::Current().soulPoints();
    auto wait = [&]
    {
        Until([&] { return Press("purse/more"), !Read("rewards/patience").empty(); });
        Press("rewards/patience/panel/choice/watch");
        EXPECT_THAT(Read("rewards/patience"), HasSubstr("45"));
        // 45 - 44.8 leaves 0.2 seconds, which the window rounds up to 1. Another 1.2 seconds carry
        // the clock past the end, and the reward is asked for.
        Frames(44.8);
        EXPECT_THAT(Read("rewards/patience"), HasSubstr(" 1 "));
        Frames(1.2);
    };
    head.Behave({{.path = "/user/acquiresp", .status = 500}});
    wait();
    EXPECT_THAT(UntilTold(), HasSubstr("出错了"));
    EXPECT_EQ(Read("rewards/patience"), "");
    popUp()->Close();

    head.Behave({{.path = "/user/acquiresp", .hangUp = true, .heard = true}});
    wait();
    EXPECT_THAT(UntilTold(), HasSubstr("网络"));
    EXPECT_EQ(Read("rewards/patience"), "");
    popUp()->Close();
    EXPECT_TRUE(Until([&] { return UserAccountManager::Current().soulPoints() == before + 5; }));
    Press("purse/more");
    EXPECT_THAT(Read("rewards/patience"), HasSubstr("还可以看 2 段")); // this one counts, too
    Press("rewards/patience/panel/choice/cancel");

    head.Behave({});
    wait();
    EXPECT_TRUE(Until([&] { return Shows("你获得了奖励"); }));
    // After a success the window stays open with its choice, unlike after the two failures, so it
    // must be closed by hand.
    Press("rewards/patience/panel/choice/cancel");
    EXPECT_EQ(Read("rewards/patience"), "");
}
