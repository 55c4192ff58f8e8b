/*
 * Checks what covers the world: the waiting screen, the network display, pauses, countdowns and
 * the question after a lost connection. The tests feed in round trip times and status updates, let
 * time pass in frames, and read the texts that are visible. Quitting and restarting only raise
 * counters.
 */
#include "client/contracts/FrameCounter.h"
#include "client/hud/NetworkConditionIndicator.h"
#include "client/hud/covers/BlockScreen.h"
#include "client/kit/dialogs/PopUpController.h"
#include "tests/client/hud/HudFixture.h"

using Protocol::Changes::HumanoidUpdate;

struct CoversTest : HudTest
{
    // Found in the HUD that the base class has already built, since its constructor runs before
    // these members are initialised.
    BlockScreen& block = *hud->GetInChildren<BlockScreen>();
    NetworkConditionIndicator& network = *hud->GetInChildren<NetworkConditionIndicator>();
    int quits = 0, restarts = 0;

    CoversTest()
    {
        session->quit = [this] { quits++; };
        session->restart = [this] { restarts++; };
    }
    void Suspend(bool on)
    {
        HumanoidUpdate update;
        update.status.suspended = on;
        people->HandleSelfUpdate(update);
    }
    std::string Shown() { return Read("block"); }
    std::string Question() { return Read("questions"); }
};

TEST_F(CoversTest, TheWorldIsHiddenUntilThereIsOne)
{
    Seconds(1);
    EXPECT_NE(Read("waiting"), "");
    FrameCounter::Tick();
    Seconds(0.2);
    EXPECT_EQ(Read("waiting"), "");
}

TEST_F(CoversTest, OnlyABadConnectionIsShown)
{
    for (auto [ms, shown] : {std::pair(30, ""), {200, ""}, {700, "700 ms"}, {40, ""}})
    {
        network.OnRefreshRttTimeInMs(ms);
        EXPECT_EQ(Read("network"), shown) << ms;
    }
}

TEST_F(CoversTest, PausesAndCountsDown)
{
    Suspend(true);
    EXPECT_EQ(Shown(), "已暂停");
    bool done = false;
    int asked = 0;
    // Whole seconds are shown, rounded down: 2.5 reads "2", 1.4 reads "1" and 0.3 reads "0". The
    // callback isn't asked on each frame, only once in these 22.
    block.RequestWaiting(2.5f, "{0}", [&] { return ++asked, done; });
    EXPECT_EQ(Shown(), "2");
    Seconds(1.1);
    EXPECT_EQ(Shown(), "1");
    Seconds(1.1);
    EXPECT_EQ(asked, 1);
    EXPECT_EQ(Shown(), "0") << "until the server says that the pause is over";
    Suspend(false);
    EXPECT_EQ(Shown(), "");

    done = true;
    block.RequestWaiting(1, "{0}", [&] { return done; });
    Seconds(1.1);
    EXPECT_EQ(Shown(), "");
}

TEST_F(CoversTest, APoorNetworkAlwaysLeavesAWayOut)
{
    // The order matters: above 1500 ms the connection is lost, below it is back, and at exactly
    // 1500 the state before remains.
    for (auto [ms, lost] : {std::pair(1500, false), {1501, true}, {1500, true}, {1499, false}, {3000, true}})
    {
        network.OnRefreshRttTimeInMs(ms);
        EXPECT_EQ(network.disconnected(), lost) << ms;
        EXPECT_EQ(Shown() != "", lost);
        EXPECT_EQ(Question() != "", lost);
    }

    // A pause comes first; the question returns with its end.
    Suspend(true);
    EXPECT_EQ(Question(), "");
    Suspend(false);
    EXPECT_NE(Question(), "");
    network.OnRefreshRttTimeInMs(20);

    // Somebody else's question stays where it is, and this one follows it.
    PopUpController& popUp = PCUIController::Current().popUp();
    popUp.Show("other", "ok", "", {});
    network.OnRefreshRttTimeInMs(3000);
    EXPECT_EQ(Question(), "other|ok");
    network.OnRefreshRttTimeInMs(20);
    EXPECT_EQ(Question(), "other|ok");
    network.OnRefreshRttTimeInMs(3000);
    popUp.Close();
    Seconds(0.2);
    EXPECT_NE(Question(), "");

    // Only its button leaves the world.
    popUp.Dismiss();
    EXPECT_EQ(quits, 0);
    Seconds(0.2);
    EXPECT_NE(Question(), "");
    popUp.window()->RejectButton().Click();
    EXPECT_EQ(quits, 1);
    EXPECT_EQ(restarts, 0);
    EXPECT_EQ(Shown(), "正在离开世界……");
    // Once the player is leaving, neither a pause nor a countdown may replace this text.
    Suspend(true);
    Suspend(false);
    block.RequestWaiting(1, "{0}", [] { return true; });
    Seconds(2);
    EXPECT_EQ(Shown(), "正在离开世界……");
}
