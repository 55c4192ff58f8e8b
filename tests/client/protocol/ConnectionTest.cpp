/*
 * Runs a WSIOController against a scripted server on localhost, then tests KeepAliveState alone
 * with invented times. Connect installs callbacks that note the outcome, the messages and the
 * closings in the fixture, and FramesUntil drives the runtime until a condition on these notes
 * holds. The server's script runs alongside the test, so what both touch is atomic.
 */
#include "client/protocol/connection/WSIOController.h"

#include "engine/base/Log.h"
#include "engine/scene/Runtime.h"
#include "schema/Build.h"
#include "tests/engine/net/ScriptedServer.h"
#include "tests/engine/net/WaitFor.h"

#include <thread>

#include <gmock/gmock.h>

using Guest = ScriptedServer::Guest;
using Kind = zell::servermsg::Message;
using schema::Bytes;
using testing::ElementsAre;

// A scene with a connection to a scripted server, and what its session would hear.
class ConnectionTest : public testing::Test
{
protected:
    void Connect(ScriptedServer& server)
    {
        // Has to be set before InitClient, so that the certificate of the scripted server can be
        // accepted.
        engine::extraAuthorities = server.authorities;
        connection = &engine::NewObject("connection").Add<WSIOController>();
        connection->InitClient(
            [this](bool accepted, const std::optional<ConnectionFailure>& failure, IRemoteIOHandle& handle)
            {
                outcome = accepted;
                ended = failure;
                // A refused connection gets no callbacks, so closings counts only the ends of
                // accepted ones.
                if (!accepted)
                    return;
                handle.SetRecvServerMsgCB([this](auto&, auto& message) { Receive(*message); });
                handle.SetCloseCB(
                    [this](auto&, auto& failure)
                    {
                        closings++;
                        ended = failure;
                    });
                // The first command, which some scripts wait for with Receive before they go on.
                handle.OutputBytes(schema::ClientMessage(zell::clientmsg::SwitchHeldT{}));
            },
            fmt::format("localhost:{}", server.port));
    }
    void Receive(const zell::ServerMsg& message)
    {
        // Noted before onMessage runs, so that a message whose handler throws is still counted.
        received.push_back(message.msg_type());
        if (onMessage)
            onMessage();
    }
    bool FramesUntil(const std::function<bool()>& done)
    {
        // Gives up after 5000 frames, which take at least five seconds because of the sleep. The
        // last call of done() decides the result.
        for (int i = 0; i < 5000 && !done(); i++)
        {
            runtime.Frame(0.001);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return done();
    }

    engine::Runtime runtime;
    engine::LogCapture log;
    // Belongs to the object in the scene and dangles once that is destroyed.
    WSIOController* connection = nullptr;
    std::optional<bool> outcome;
    std::vector<Kind> received;
    std::function<void()> onMessage;
    int closings = 0;
    // Set by a refusal as well as by a closing; stays empty when the client itself closes the
    // connection.
    std::optional<ConnectionFailure> ended;
};

TEST_F(ConnectionTest, CarriesMessagesAndSurvivesBadOnes)
{
    // Declared before the server, whose script uses it, so that it is destroyed after it.
    std::atomic<int> pings = 0;
    ScriptedServer server(
        [&](Guest& guest)
        {
            guest.Welcome();
            guest.Receive(); // the first command
            guest.Send(schema::ServerMessage(zell::servermsg::ConnectedT{}));
            // A single byte is read as a message type without payload. 18 arrives as a Commit,
            // while 0, 200 and the sixty bytes are logged and skipped, so that just two of the
            // five reach the session.
            for (Bytes each : {Bytes{18}, Bytes{0}, Bytes{200}, Bytes(60, 0xEE), Bytes{18}})
                guest.Send(each);
            // Receive yields nothing once the connection has ended, which ends the loop and the
            // script.
            while (auto frame = guest.Receive())
                if (auto message = schema::OpenClientMessage(frame->second))
                    if (message->msg_type() == zell::clientmsg::Message::zell_KeepAlive)
                    {
                        pings++;
                        guest.Send({32});
                    }
        });
    Connect(server);
    onMessage = [&]
    {
        // The second message is the first Commit. The exception must be logged without keeping the
        // third message from arriving.
        if (received.size() == 2)
            throw std::runtime_error("a fault in the game");
    };
    ASSERT_TRUE(FramesUntil([&] { return received.size() == 3; }));
    EXPECT_THAT(received, ElementsAre(Kind::Connected, Kind::Commit, Kind::Commit));
    EXPECT_TRUE(log.Has("single byte message of type NONE is not handled"));
    EXPECT_TRUE(log.Has("single byte message of value 200 is not recognized as a message type"));
    EXPECT_TRUE(log.Has("60 bytes that are no message"));
    EXPECT_TRUE(log.Has("a fault in the game"));

    int latest = -1;
    EXPECT_EQ(connection->avgRttMs(), IRemoteIOHandle::unknownRtt);
    engine::Connection listening = connection->onLatestRttMsChanged.Add([&](int value) { latest = value; });
    connection->StartKeepAlive();
    // A second start must not send a second ping. The count below is reliable because the wait
    // ends with the first answer, well before another ping is due.
    connection->StartKeepAlive();
    EXPECT_TRUE(FramesUntil([&] { return connection->avgRttMs() < 1000; }));
    EXPECT_EQ(latest, connection->latestRttMs());
    EXPECT_EQ(pings, 1);

    connection->CloseConnection();
    // Closing again and sending after the end are both harmless. No frame passes before the check,
    // so the callback must have run within CloseConnection itself.
    connection->CloseConnection();
    connection->OutputBytes({1});
    EXPECT_EQ(closings, 1);
    EXPECT_FALSE(ended);
}

TEST_F(ConnectionTest, TellsWhenTheServerHasGone)
{
    // The script ends right after its message, and with it the connection. The message must still
    // be heard, and the closing must carry a failure.
    ScriptedServer server(
        [](Guest& guest)
        {
            guest.Welcome();
            guest.Receive();
            guest.Send({18});
        });
    Connect(server);
    ASSERT_TRUE(FramesUntil([&] { return closings > 0; }));
    EXPECT_EQ(received.size(), 1u);
    EXPECT_TRUE(ended);
    // The closing has been reported already, so destroying the connection must not report it
    // again.
    engine::Destroy(&connection->object());
    runtime.Frame(0.001);
    EXPECT_EQ(closings, 1);
}

TEST_F(ConnectionTest, HearsAServerThatHasGoneWithinOneFrame)
{
    std::atomic<bool> gone = false;
    {
        ScriptedServer server(
            [&](Guest& guest)
            {
                guest.Welcome();
                guest.Send(schema::ServerMessage(zell::servermsg::JoinRejectedT{}));
                gone = true;
            });
        Connect(server);
        // A single frame starts the connection. No more follow until the server is gone, so its
        // message and its end are both waiting when frames resume, and the message must not be
        // lost.
        runtime.Frame(0.001);
        ASSERT_TRUE(WaitFor([&] { return gone.load(); }));
    }
    std::this_thread::sleep_for(std::chrono::milliseconds(100)); // its end is on its way
    ASSERT_TRUE(FramesUntil([&] { return closings > 0; }));
    EXPECT_THAT(received, ElementsAre(Kind::JoinRejected));
}

TEST_F(ConnectionTest, AnAnswerWithoutAPingEndsIt)
{
    // Waiting for the end keeps the server from closing first, so it is the client that ends the
    // connection over the unasked answer.
    ScriptedServer server([](Guest& guest) { guest.Welcome(), guest.Send({32}), guest.WaitForEnd(); });
    Connect(server);
    EXPECT_TRUE(FramesUntil([&] { return closings > 0; }));
}

TEST_F(ConnectionTest, TellsWhyItWasRefused)
{
    // The certificate is for another host, so the attempt fails with a code while connecting. As
    // the connection was never accepted, this counts as an outcome and not as a closing.
    ScriptedServer server([](Guest& guest) { guest.Secure(); }, ScriptedServer::Certificate::OtherHost);
    Connect(server);
    ASSERT_TRUE(FramesUntil([&] { return outcome.has_value(); }));
    EXPECT_FALSE(*outcome);
    EXPECT_NE(ended->code, 0);
    EXPECT_EQ(closings, 0);
}

namespace
{
// Counts whatever is sent as a ping and ignores everything else.
struct PingCounter : IRemoteIOHandle
{
    void SetRecvServerMsgCB(RecvServerMsgCB) override {}
    void SetCloseCB(CloseCB) override {}
    void OutputBytes(Bytes) override { pings++; }
    void CloseConnection() override {}
    void StartKeepAlive() override {}
    int avgRttMs() const override { return 0; }
    int latestRttMs() const override { return 0; }
    int pings = 0;
};
} // namespace

TEST(KeepAliveState, AveragesTheNewestAnswersAndTheOverduePing)
{
    // Times are in milliseconds: answers holds round trips one after another, and a pending of 0
    // means that no ping is under way.
    struct Case
    {
        std::vector<int> answers;
        int pending;
        int average, latest;
    };
    constexpr int unknown = IRemoteIOHandle::unknownRtt;
    for (const Case& each : {
             // The average covers the newest four values: of the five answers the first drops out,
             // and (200 + 300 + 400 + 500) / 4 = 350. An overdue ping counts as a value too: (100
             // + 100 + 100 + 500) / 4 = 200. Before any answer, 2000 ms of waiting still tell
             // nothing, but 3001 do.
             Case{{}, 2000, unknown, unknown},
             Case{{}, 3001, 3001, 3001},
             Case{{100, 200, 300, 400, 500}, 0, 350, 500},
             Case{{100, 100, 100}, 500, 200, 500},
             Case{{150, 151}, 0, 150, 151}, // halves go to the even number
             Case{{151, 152}, 0, 152, 152},
         })
    {
        SCOPED_TRACE(fmt::format("{} answers, {} ms pending", each.answers.size(), each.pending));
        KeepAliveState state;
        PingCounter sender;
        int64_t now = 1'000'000;
        for (int answer : each.answers)
        {
            state.SendKeepAlivePing(sender, now);
            // The clock moves on by the round trip within the call, so the next ping leaves the
            // moment this answer arrives.
            state.RecvKeepAlivePong(now += answer);
        }
        if (each.pending)
            state.SendKeepAlivePing(sender, now);
        int average = 0, latest = unknown;
        // This overload refreshes both figures and sends only when a ping is due, unlike the one
        // above, which sends at once.
        state.SendKeepAlivePing(sender, average, latest, now + each.pending);
        EXPECT_EQ(average, each.average);
        EXPECT_EQ(latest, each.latest);
    }
}

TEST(KeepAliveState, PingsEvery1500MillisecondsButNeverTwiceAtATime)
{
    KeepAliveState state;
    PingCounter sender;
    int average = 0, latest = 0;
    auto refresh = [&](int64_t now) { state.SendKeepAlivePing(sender, average, latest, now); };
    // Nothing is sent before the first explicit ping, however late it is.
    refresh(10'000);
    EXPECT_EQ(sender.pings, 0);
    state.SendKeepAlivePing(sender, 0);
    refresh(60'000);
    EXPECT_EQ(sender.pings, 1); // the first one is still under way

    state.RecvKeepAlivePong(60'000);
    refresh(60'000);
    EXPECT_EQ(sender.pings, 2); // the answer took long: at once
    state.RecvKeepAlivePong(60'100);
    // The last ping left at 60'000. Exactly 1500 ms later is still too early, one more millisecond
    // is enough.
    refresh(61'500);
    EXPECT_EQ(sender.pings, 2);
    refresh(61'501);
    EXPECT_EQ(sender.pings, 3);
    state.RecvKeepAlivePong(61'600);
    // The ping of 61'501 has been answered already, so no ping is left that this answer could
    // belong to.
    EXPECT_THROW(state.RecvKeepAlivePong(61'700), std::runtime_error);
}
