/*
 * Plays the death scene after a life: quests are claimed, a film may double the reward, and the
 * player returns to the lobby. EndLife fills PlayerDeathInfoManager and loads the scene, Claim
 * presses the gauge once it is ready, and Leave waits for the button that leads out. The practice
 * server refuses, stays silent or hangs up on the question for a new quest, which also carries a
 * doubled reward. That may delay the player a while but not hold him, and the reward has to reach
 * the right account later.
 */
#include "client/head/HeadService.h"
#include "client/head/UserAccountManager.h"
#include "client/kit/ads/AdManager.h"
#include "client/lobby/life/DailyQuestGaugeController.h"
#include "client/session/outcome/PlayerDeathInfoManager.h"
#include "tests/client/lobby/LobbyFixture.h"

// What follows on a life: its quests are claimed, whatever the head server does, and the lobby comes again.
struct LifeEndTest : LobbyTest
{
    using Quest = Protocol::Changes::LifeStatisticsUpdate::DailyQuest;

    void EndLife(std::vector<Quest> quests)
    {
        auto& info = PlayerDeathInfoManager::Current();
        Protocol::Changes::LifeStatisticsUpdate life;
        life.dailyQuests = std::move(quests);
        info.HandleLifeStatisticsUpdate(life);
        // The depot starts from 50, so a claimed reward of 10 makes it 60, and a doubled one 70.
        info.soulPoints = 50;
        runtime->LoadScene("death");
        ASSERT_TRUE(UntilIn("death"));
        Press("panel/ok");
    }
    // The button may not exist yet while the scene is being built, which counts as no.
    bool MayLeave()
    {
        auto* ok = Find("panel/ok");
        return ok && ok->Get<engine::Button>()->interactable();
    }
    std::string Line(std::string_view path) { return Find(path)->Get<engine::Text>()->text(); }
    void Claim()
    {
        auto* gauge = Find("gauge")->Get<DailyQuestGaugeController>();
        ASSERT_TRUE(Until([&] { return gauge->isReadyToClaim(); }));
        // Between a quest being ready and its being claimed, the way out stays shut.
        EXPECT_FALSE(MayLeave());
        gauge->Get<engine::Button>()->Click();
    }
    // Ends a life with a reward of 10, and watches a film for as much again.
    void Double()
    {
        AdUtils::instance = std::make_unique<TestAdManager>();
        EndLife({{"years_lived", 40, 0, 46, 10, /*basic*/ true}});
        Claim();
        Press("doubling/panel/choice/watch");
        // Returns once the first question is out, so a test can rely on the server having seen it.
        ASSERT_TRUE(Until([&] { return Asked("/user/newquest") == 1; }));
    }
    void Leave()
    {
        ASSERT_TRUE(Until([&] { return MayLeave(); }));
        Press("panel/ok");
        ASSERT_TRUE(UntilIn("tempLobby"));
    }
    int soulPoints() { return UserAccountManager::Current().soulPoints(); }
    // The ad manager is shared by the whole process, so later tests must not inherit the films.
    ~LifeEndTest() override { AdUtils::instance = std::make_unique<NoAdManager>(); }
};

TEST_F(LifeEndTest, ClaimingEndsWhateverTheHeadServerAnswers)
{
    Begin();
    SignIn();
    ASSERT_TRUE(UntilIn("tempLobby"));
    // A failure with a usable body, no JSON, an empty object, a number too large for an int, and a
    // lost connection. The claim has to end the same way after each.
    const practice::Trouble answers[] = {
        {.path = "/user/newquest", .status = 500, .body = R"({"name": "Farming", "goalValue": 3})"},
        {.path = "/user/newquest", .body = "<html>"},
        {.path = "/user/newquest", .body = "{}"},
        {.path = "/user/newquest", .body = R"({"name": "Farming", "goalValue": 99999999999999999999})"},
        {.path = "/user/newquest", .hangUp = true},
    };
    for (const practice::Trouble& answer : answers)
    {
        head.Behave({answer});
        EndLife({{"years_lived", 20, 0, 46, 10}});
        Claim();
        EXPECT_TRUE(Until([&] { return MayLeave(); })) << answer.status << answer.body;
        EXPECT_EQ(Line("depot/amount"), "60");
        EXPECT_EQ(Line("gauge/value"), "已完成"); // the claimed one stays
        Press("panel/ok");
        ASSERT_TRUE(UntilIn("tempLobby"));
    }
}

// Films that are never there when one wants to see them.
struct EmptyAdManager : TestAdManager
{
    bool isVideoAdAvailable() const override { return false; }
};

TEST_F(LifeEndTest, AFilmDoublesTheRewardAndSkippingItBringsNoNewQuest)
{
    Begin();
    SignIn();
    ASSERT_TRUE(UntilIn("tempLobby"));
    struct Case
    {
        std::unique_ptr<IAdManager> ads;
        const char* answer;
        double seconds;
        std::string depot;
        int newQuests;
    };
    // The seconds say how long the doubling stays open. Without a film it takes about as long, 45
    // against 42, and still doubles. Cancelling closes it at once, keeps 60 and asks for no quest.
    Case cases[] = {{std::make_unique<TestAdManager>(), "watch", 42, "70", 1},
        {std::make_unique<EmptyAdManager>(), "watch", 45, "70", 1},
        {std::make_unique<TestAdManager>(), "cancel", 0, "60", 0}};
    for (Case& each : cases)
    {
        // Moves the manager out of the table, which is why the loop takes its cases by a reference
        // that isn't const.
        AdUtils::instance = std::move(each.ads);
        // Questions add up over the rounds, so each round compares with the count before it.
        const int before = Asked("/user/newquest");
        EndLife({{"years_lived", 20, 0, 46, 10, /*basic*/ true}});
        Claim();
        Press("doubling/panel/choice/" + std::string(each.answer));
        // Stops one second short of the end to find the window still open; the cancelled case must
        // not go below 0.
        Frames(std::max(each.seconds - 1, 0.0));
        EXPECT_EQ(Find("doubling")->active(), each.seconds > 0);
        EXPECT_TRUE(Until([&] { return MayLeave(); }));
        EXPECT_EQ(Line("depot/amount"), each.depot);
        EXPECT_EQ(Asked("/user/newquest") - before, each.newQuests);
        Press("panel/ok");
        ASSERT_TRUE(UntilIn("tempLobby"));
    }
}

TEST_F(LifeEndTest, ASilentHeadServerKeepsNobodyWaitingLong)
{
    Begin();
    SignIn();
    ASSERT_TRUE(UntilIn("tempLobby"));
    // Two answers come an hour late and the third in time. The player may go after at most two
    // questions, while the scene keeps asking and in the end shows the new quest as "0 / 3".
    head.Behave({{.path = "/user/newquest", .late = std::chrono::hours(1), .times = 2},
        {.path = "/user/newquest", .body = R"({"name": "Farming", "goalValue": 3})"}});
    EndLife({{"years_lived", 20, 0, 46, 10}});
    Claim();
    auto asked = [&]
    { return std::ranges::count(head.questions(), "/api/v1/user/newquest", &practice::WebQuestion::path); };
    ASSERT_TRUE(Until([&] { return MayLeave(); }));
    EXPECT_LE(asked(), 2);
    EXPECT_TRUE(Until([&] { return Line("gauge/value") == "0 / 3"; })); // for whoever stays
}

// Whoever doesn't wait for the head server finds his doubled reward in the lobby.
TEST_F(LifeEndTest, ADoubledRewardFollowsThePlayer)
{
    EnterLobby();
    const int before = soulPoints();
    head.Behave({{.path = "/user/newquest", .hangUp = true, .times = 4}});
    Double();
    // While the question is being repeated the way out is still shut. Then it opens, with a notice
    // that the reward isn't confirmed yet.
    Frames(7);
    EXPECT_FALSE(MayLeave());
    ASSERT_TRUE(Until([&] { return MayLeave(); }));
    std::string told;
    runtime->keptRoot().ForEach<engine::Text>(
        engine::Inactive::Leave, [&](engine::Text& text) { told += text.text(); });
    EXPECT_THAT(told, testing::HasSubstr("尚未确认"));
    Leave();
    EXPECT_TRUE(Until([&] { return soulPoints() == before + 10; }));
    // Four lost attempts and the one that succeeded: once the reward has arrived it isn't asked
    // for again.
    EXPECT_EQ(Asked("/user/newquest"), 5);
}

TEST_F(LifeEndTest, ADoubledRewardWaitsForANewLogin)
{
    EnterLobby();
    const int before = soulPoints();
    // Both the question and the renewing of the token are refused, so the reward can't be settled
    // with the old login and has to wait for the new one.
    head.Behave({{.path = "/user/newquest", .status = 401, .times = 1},
        {.path = "/user/renewtoken", .status = 401, .times = 1}});
    Double();
    Leave();
    EXPECT_THAT(UntilTold(), testing::HasSubstr("登录已过期"));
    popUp()->OnAccept();
    SignIn();
    EXPECT_TRUE(Until([&] { return soulPoints() == before + 10; }));
}

TEST_F(LifeEndTest, ADoubledRewardIsNeverAskedForInAnotherName)
{
    EnterLobby();
    head.Behave({{.path = "/user/newquest", .hangUp = true, .times = 3}});
    Double();
    Leave();
    EnterLobby("lan");
    // Time for a question left over from the first account to be sent under the second.
    Frames(30);
    // The token is now that of the second account. Questions sent earlier bear the former one and
    // pass; none for the reward may carry the new one.
    for (const practice::WebQuestion& question : head.questions())
        if (question.path.ends_with("/user/newquest"))
            EXPECT_NE(question.Header("authorization"), "Bearer " + HeadService::token());
}

TEST_F(LifeEndTest, AbsurdNumbersKeepNobodyHere)
{
    constexpr int most = std::numeric_limits<int>::max();
    // The largest int leaves no room for adding anything, the second quest has zeros beside a
    // negative reward, and the third has no name and negative numbers.
    EndLife({{"years_lived", most, most - 1, most, most}, {"Farming", 0, 0, 0, -5}, {"", -3, -8, most, 0}});
    // Clicks each gauge without asking whether it is ready, unlike Claim, since such quests may
    // never become so.
    for (auto& row : Find("quests/list/view/content")->children())
    {
        Frames(2);
        row->child("gauge")->Get<engine::Button>()->Click();
    }
    Frames(10);
    EXPECT_TRUE(Until([&] { return MayLeave(); }));
}

// Nobody knows how far he walked, or what became of his quests.
TEST_F(LifeEndTest, ALostConnectionTellsOnlyWhatIsKnown)
{
    EnterLobby();
    // Replaces the whole record, so nothing remains of an earlier life. EndLife isn't used because
    // it would deliver the statistics that are lost here.
    PlayerDeathInfoManager::Current() = {.deathAge = 60, .deathReason = PlayerDeathInfoManager::DeathReason::Age};
    runtime->LoadScene("death");
    ASSERT_TRUE(UntilIn("death"));
    const auto& lines = Find("lines")->children();
    // The lines appear one after the other or late, so they are counted only once there are some.
    // Two are expected, for the two facts given above.
    ASSERT_TRUE(Until([&] { return !lines.empty(); }));
    EXPECT_EQ(lines.size(), 2);
    Press("panel/ok");
    EXPECT_TRUE(UntilIn("tempLobby"));
}
