/*
 * Ends sessions in different ways, before and after the join, and checks which scenes follow and
 * what the next scene is told. client.scenes lists the scenes in order, starting with "game". A
 * typical test joins, causes the end and calls ExpectEndIn, then looks at the death or refusal
 * data. Those two managers are reached through Current() and can still hold data from before,
 * which one test makes use of. Some tests put a MessageQueue of their own on the broker to deliver
 * changes that the server did not send.
 */
#include "client/core/player/LifeStatisticsUpdate.h"
#include "client/head/AuthenticationManager.h"
#include "client/hud/PCUIController.h"
#include "client/kit/dialogs/PopUpController.h"
#include "client/objects/people/HumanoidController.h"
#include "client/objects/registry/PlayerManager.h"
#include "client/protocol/broker/MessageQueue.h"
#include "client/session/outcome/PlayerDeathInfoManager.h"
#include "client/session/outcome/PlayerRejectionInfoManager.h"
#include "engine/ui/Text.h"
#include "schema/Messages.h"
#include "tests/play/Client.h"

#include <gmock/gmock.h>

using practice::Mischief;
using practice::PracticeServer;
using Reason = Protocol::Changes::ERejectionReason;
using testing::ElementsAre;

// Each way in which a session can end, and the scene that follows.
struct SessionEnd : testing::Test
{
    const practice::Settings settings = PracticeSettings();
    // Empty until a test needs it, so that its behaviour can be set before the client enters;
    // resetting it cuts the connection. Standing before the client, it is destroyed after it.
    std::optional<PracticeServer> server;
    Client client;

    // Keeps a server that is already running, so a second Join enters the same one.
    void Join()
    {
        if (!server)
            server.emplace(settings);
        client.Enter(*server);
        ASSERT_TRUE(client.UntilJoined());
    }
    double Now() { return client.program.runtime.timeline.clock.realTime(); }
    const PlayerRejectionInfoManager& refusal = PlayerRejectionInfoManager::Current();
    const PlayerDeathInfoManager& death = PlayerDeathInfoManager::Current();

    // The wait ends at the second scene or gives up, and the comparison fails if none came. The 8
    // seconds afterwards would reveal a further scene loaded by mistake.
    void ExpectEndIn(const std::string& scene)
    {
        client.Until([&] { return client.scenes.size() > 1; });
        client.Frames(8);         // nothing comes after it
        if (scene == "tempLobby") // where nobody has signed in
            EXPECT_THAT(client.scenes, ElementsAre("game", scene, "entry"));
        else
            EXPECT_THAT(client.scenes, ElementsAre("game", scene));
    }
};

TEST_F(SessionEnd, DeathOfOldAge)
{
    Join();
    client.program.runtime.Find<IClientCmdHandler>()->ConsoleCommand("age 60");
    ExpectEndIn("death");
    EXPECT_EQ(death.deathReason, PlayerDeathInfoManager::DeathReason::Age);
    EXPECT_EQ(death.deathAge, 60);
    EXPECT_GT(death.sessionTime, 0);
}

TEST_F(SessionEnd, QuitIsADeathToo)
{
    Join();
    client.session()->QuitSession();
    ExpectEndIn("death");
    EXPECT_EQ(death.deathReason, PlayerDeathInfoManager::DeathReason::PlayerQuit);
}

TEST_F(SessionEnd, QuitWithoutAnAnswerTakesTwoSeconds)
{
    Join();
    auto* connection = client.program.runtime.Find<IRemoteIOHandle>(); // from now on nothing is heard of the server
    // With both callbacks empty, neither an answer nor the closing of the connection can reach the
    // session, so only its own time limit is left to end it.
    connection->SetRecvServerMsgCB({});
    connection->SetCloseCB({});
    client.session()->QuitSession();
    // Asking twice must not lead to a second change of scene.
    client.session()->QuitSession();
    // 1.9 seconds are just short of the limit, and 0.2 more make 2.1, just beyond it.
    client.Frames(1.9);
    EXPECT_THAT(client.scenes, ElementsAre("game"));
    client.Frames(0.2);
    EXPECT_THAT(client.scenes, ElementsAre("game", "tempLobby", "entry")); // nobody has signed in
}

TEST_F(SessionEnd, SigningOutEndsTheLife)
{
    auto& account = engine::NewObject("account").Add<AuthenticationManager>();
    // The account has to outlive the change of scene that it causes itself.
    client.program.runtime.KeepAcrossScenes(account.object());
    Join();
    uint64_t id = Game::PlayerManager::Current().selfPlayerId();
    account.LogoutAndRestart();
    // Death and statistics arrive at once, while the sign-out is still under way. Together they
    // would call for the death scene, but the sign-out must win and lead to "entry".
    MessageQueue quickServer(MessageBroker::Current(), [](uint64_t) {});
    HumanoidController::selfDeathEvent(20, PlayerDeathInfoManager::DeathReason::PlayerQuit);
    quickServer.AddChange(Protocol::Changes::LifeStatisticsUpdate(), Delivery::AtOnce);
    EXPECT_EQ(client.UntilNextScene(), "entry");
    client.Frames(8);
    EXPECT_THAT(client.scenes, ElementsAre("game", "entry"));

    Join();
    // The same server is entered again, yet the player has a new id, unlike after RestartThisGame
    // further down.
    EXPECT_NE(Game::PlayerManager::Current().selfPlayerId(), id) << "another life";
}

TEST_F(SessionEnd, LostConnection)
{
    Join();
    // No death is known to the client at this point, so the way leads back to the lobby and not to
    // the death scene.
    server.reset();
    ExpectEndIn("tempLobby");
}

TEST_F(SessionEnd, LostConnectionBesideTheOwnBodyShowsNobodyElsesResults)
{
    // Left in the shared manager on purpose: if they were not cleared, the 300 steps would turn up
    // in the results of the next player.
    Protocol::Changes::LifeStatisticsUpdate before; // of who played before
    before.dailyQuests = {{"years_lived", 20, 0, 46, 10}};
    before.walkSteps = 300;
    PlayerDeathInfoManager::Current().HandleLifeStatisticsUpdate(before);
    Join();
    // The client knows of the death, but the server goes away before sending any statistics. The
    // death scene still follows, with the age of 20 and empty results.
    HumanoidController::selfDeathEvent(20, PlayerDeathInfoManager::DeathReason::Starvation);
    server.reset();
    ExpectEndIn("death");
    EXPECT_EQ(death.deathAge, 20);
    EXPECT_TRUE(death.statistics.dailyQuests.empty());
    EXPECT_EQ(death.statistics.walkSteps, 0);
    EXPECT_FALSE(death.hasStatistics);
}

TEST_F(SessionEnd, SilenceAsksWhetherToStay)
{
    Join();
    auto& question = PCUIController::Current().popUp();
    server->Behave({.stall = true});
    ASSERT_TRUE(client.Until([&] { return question.isShowing(); }));
    // The question has to vanish by itself once messages come again, without an answer from the
    // player.
    server->Behave({});
    ASSERT_TRUE(client.Until([&] { return !question.isShowing(); })) << "the server is back";

    server->Behave({.stall = true});
    ASSERT_TRUE(client.Until([&] { return question.isShowing(); }));
    // The server is still stalled, so leaving cannot wait for its reply.
    question.window()->RejectButton().Click();
    EXPECT_EQ(client.UntilNextScene(), "tempLobby") << "though the server hears of it and says nothing";
}

TEST_F(SessionEnd, RefusedByTheServer)
{
    server.emplace(settings);
    // The refusal is set before the client enters. It is sent as a number of the schema's enum and
    // arrives as the client's own ERejectionReason.
    server->Behave({.refuse = int(zell::servermsg::ERejectionReason::server_full)});
    client.Enter(*server);
    ExpectEndIn("rejected");
    EXPECT_EQ(refusal.rejectionReason, Reason::ServerFull);
    auto* reason = client.program.runtime.sceneRoot().child("between/panel/inside/text");
    ASSERT_TRUE(reason);
    EXPECT_EQ(reason->Get<engine::Text>()->text(), "服务器已满");
}

TEST_F(SessionEnd, NoAnswerToTheJoinInFiveSeconds)
{
    server.emplace(settings);
    server->Behave({.stall = true});
    bool joined = false;
    // Wraps the existing connect function, which the capture copies before the assignment replaces
    // it. This lets the test see the moment at which the connection opens.
    GameController::connect = [&, connect = GameController::connect](auto& carrier, auto& address, auto accepted)
    {
        connect(carrier, address,
            [&joined, accepted](bool open, const auto& failure, IRemoteIOHandle& handle)
            {
                // The client's own handler runs first, so when joined turns true it already has
                // its connection and the five seconds can be measured from there.
                accepted(open, failure, handle);
                joined = open;
            });
    };
    client.Enter(*server);
    ASSERT_TRUE(client.Until([&] { return joined; }));
    // Together 5.1 seconds: the first step ends just before the limit, the second just after it.
    client.Frames(4.9);
    EXPECT_THAT(client.scenes, ElementsAre("game"));
    client.Frames(0.2);
    EXPECT_THAT(client.scenes, ElementsAre("game", "rejected"));
    EXPECT_EQ(refusal.rejectionReason, Reason::SocketException);
}

TEST_F(SessionEnd, NobodyAtTheAddress)
{
    {
        // The address is well formed, but its server is destroyed at the end of this block.
        PracticeServer gone(settings);
        client.Enter(gone);
    }
    ExpectEndIn("rejected");
    EXPECT_EQ(refusal.rejectionReason, Reason::SocketException);
}

TEST_F(SessionEnd, AnAddressThatIsNone)
{
    GameController::Enter("no such address", "somebody", "");
    ExpectEndIn("rejected");
    // A text that is no address counts as neither a refusal nor a socket error; the exception code
    // tells it apart from a missing server, tested next.
    EXPECT_EQ(refusal.rejectionReason, Reason::UnknownException);
    EXPECT_EQ(refusal.exceptionCode, PlayerRejectionInfoManager::noNetworkError);
}

TEST_F(SessionEnd, NoServerSelected)
{
    GameServerManager::Current().selected.reset();
    // The scene is loaded directly, because entering through GameController would name a server.
    client.program.runtime.LoadScene("game");
    ExpectEndIn("rejected");
    EXPECT_EQ(refusal.exceptionCode, PlayerRejectionInfoManager::noServer);
}

TEST_F(SessionEnd, RestartGoesOnWithTheSameLife)
{
    Join();
    uint64_t id = Game::PlayerManager::Current().selfPlayerId();
    client.session()->RestartThisGame();
    EXPECT_EQ(client.UntilNextScene(), "game");
    ASSERT_TRUE(client.UntilJoined());
    EXPECT_EQ(Game::PlayerManager::Current().selfPlayerId(), id);
    // The selected server is marked as a continuation, which goes together with the unchanged
    // player id.
    EXPECT_TRUE(GameServerManager::Current().selected->continuation);
}

TEST_F(SessionEnd, AfterABeginnerPartThePlayerChooses)
{
    Join();
    std::function<void(const std::string&)> startNext;
    std::function<void()> toLobby;
    // Only keeps the two functions and calls neither, so the session is left waiting for the
    // player's choice.
    auto choice = GameSession::Current().beginnerRewardOffered.Add(
        [&](const std::string&, auto& next, auto& lobby)
        {
            startNext = next;
            toLobby = lobby;
        });
    MessageQueue tutorial(MessageBroker::Current(), [](uint64_t) {});
    tutorial.AddChange(Protocol::Changes::BeginnerPartCompleteUpdate{"part1"}, Delivery::AtOnce);
    // The connection is lost after the part was completed. Instead of going to the lobby as in
    // LostConnection, the session offers the choice and stays in its scene.
    server.reset();
    ASSERT_TRUE(client.Until([&] { return bool(toLobby); }));
    client.Frames(3);
    EXPECT_THAT(client.scenes, ElementsAre("game")); // until the choice is made

    int asked = 0;
    // The first answer is empty and must leave the choice open; the second names a server, so the
    // second startNext goes on to the game.
    GameController::findBeginnerServer = [&](const std::string& part, GameController::Answer answer)
    {
        EXPECT_EQ(part, "part2");
        if (++asked == 1)
            answer({}); // no place: the player can try again
        else
            answer(GameServerInfo{.uidToken = "somebody", .addr = "localhost:1", .gameMode = "beginner"});
    };
    startNext("part2");
    startNext("part2");
    EXPECT_EQ(client.UntilNextScene(), "game");
    EXPECT_EQ(GameServerManager::Current().selected->joinToken, "part2");
    // The function is shared beyond this test and refers to its local counter, so it must not
    // remain set.
    GameController::findBeginnerServer = {};
}
