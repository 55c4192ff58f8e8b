/*
 * Tests the WebSocket client over real TLS connections to a ScriptedServer on the same machine. In
 * a typical test the script plays the server's part on the server's thread, while the test
 * connects a client and asks it again and again, through WaitFor, whether it is open, has failed
 * or has messages. What a script captures is declared before its server, and the server before its
 * client: the client goes first, then the server joins its thread, and only then do the captured
 * variables vanish.
 */
#include "engine/net/WebSocketClient.h"

#include "tests/engine/net/ScriptedServer.h"
#include "tests/engine/net/WaitFor.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace std::chrono_literals;
using Guest = ScriptedServer::Guest;
using Bytes = ScriptedServer::Bytes;

// The file named here is removed along with the server, so the server has to outlive the client's
// connecting.
static WebSocketClient::Settings Trusting(const ScriptedServer& server)
{
    return {.extraAuthorities = server.authorities};
}

// True as soon as the client reports a failure, false only when WaitFor's time has run out.
static bool Ends(WebSocketClient& socket)
{
    return WaitFor([&] { return socket.failure().has_value(); });
}

// Gathers over as many calls of Take as it needs. It stops early when the client fails, so the
// result may be shorter than count, and the caller has to compare it.
static std::vector<Bytes> TakeMany(WebSocketClient& socket, size_t count)
{
    std::vector<Bytes> all;
    WaitFor(
        [&]
        {
            for (Bytes& message : socket.Take())
                all.push_back(std::move(message));
            return all.size() >= count || socket.failure();
        });
    return all;
}

// Depends on place and size: Pattern(3) is 3, 34, 65. Mixed-up messages show at their first byte,
// as the sizes sent in the first test start with 1, 125, 126, 0, 196, 112, 64 and 3.
static Bytes Pattern(size_t size)
{
    Bytes bytes(size);
    for (size_t i = 0; i < size; i++)
        bytes[i] = uint8_t(i * 31 + size);
    return bytes;
}

TEST(WebSocketClient, CarriesMessagesWholeAndInOrderBothWays)
{
    ScriptedServer server(
        [](Guest& guest)
        {
            guest.Welcome();
            // Every frame goes back as a message of its own, so a message that the client split
            // into fragments would return in pieces and fail the comparison.
            while (auto frame = guest.Receive())
            {
                if (frame->first == Guest::Kind::Close)
                    return;
                guest.Send(frame->second);
            }
        });
    WebSocketClient socket(Trusting(server));
    socket.Connect(server.Address("wss"));
    std::vector<Bytes> sent;
    // The sizes lie on both sides of the border between a one-byte length and the longer forms:
    // 125 is the last that fits, 126 needs two more bytes and 70'000 needs eight.
    for (size_t size : {1, 125, 126, 1024, 2500, 70'000, 1'000'000, 3})
    {
        sent.push_back(Pattern(size));
        socket.Send(sent.back()); // before the connection stands: it waits
    }
    std::vector<Bytes> received = TakeMany(socket, sent.size());
    EXPECT_EQ(received, sent);
    // The data must start at a multiple of 8, although the frame headers before it are 2, 4 or 10
    // bytes long.
    for (const Bytes& message : received)
        EXPECT_EQ(reinterpret_cast<uintptr_t>(message.data()) % 8, 0u);
}

TEST(WebSocketClient, RefusesACertificateBeforeSendingAnything)
{
    using Certificate = ScriptedServer::Certificate;
    struct Case
    {
        Certificate certificate;
        const char* reason;
    };
    // The reasons are pieces of the TLS library's own messages. "self" is kept short because it
    // fits both "self signed" and "self-signed".
    for (auto [certificate, reason] : {Case{Certificate::OtherHost, "mismatch"}, Case{Certificate::Expired, "expired"},
             Case{Certificate::UnknownAuthority, "unable to get local issuer"}, Case{Certificate::SelfSigned, "self"}})
    {
        SCOPED_TRACE(reason);
        std::atomic<bool> heard = false;
        // Becomes true only if the handshake succeeds and a byte of the client's data follows.
        ScriptedServer server([&](Guest& guest) { heard = guest.Secure() && !guest.Read(1).empty(); }, certificate);
        WebSocketClient socket(Trusting(server));
        socket.Connect(server.Address("wss"));
        // An assertion and not an expectation, because the failure is dereferenced below.
        ASSERT_TRUE(Ends(socket));
        EXPECT_NE(socket.failure()->text.find(reason), std::string::npos) << socket.failure()->text;
        EXPECT_NE(socket.failure()->code, 0);
        EXPECT_FALSE(heard);
    }
}

TEST(WebSocketClient, TrustsNoTestAuthorityUnlessTold)
{
    ScriptedServer server([](Guest& guest) { guest.Welcome(); });
    // The certificate is a valid one; only the missing extraAuthorities makes the difference to
    // the tests that succeed.
    WebSocketClient socket({});
    socket.Connect(server.Address("wss"));
    EXPECT_TRUE(Ends(socket));
}

TEST(WebSocketClient, ChecksANumericAddressToo)
{
    // The && is there for its order: only a guest that was welcomed is waited for, and that keeps
    // the connection open until the client leaves.
    ScriptedServer server([](Guest& guest) { guest.Welcome() && guest.WaitForEnd(); });
    WebSocketClient right(Trusting(server)), wrong(Trusting(server));
    right.Connect(fmt::format("wss://127.0.0.1:{}", server.port));
    EXPECT_TRUE(WaitFor([&] { return right.everOpen(); }));
    right.Close();
    wrong.Connect(fmt::format("wss://127.0.0.2:{}", server.port)); // nobody listens there
    EXPECT_TRUE(Ends(wrong));
}

TEST(WebSocketClient, GivesUpConnectingInTime)
{
    struct Case
    {
        const char* name;
        ScriptedServer::Script script;
    };
    // Each case stalls at a later stage. Without a script nobody calls accept, yet the system
    // completes the TCP connection by itself, so the client is left waiting for an answer to its
    // TLS greeting.
    const Case cases[] = {
        {"never accepting", nullptr},
        {"silent before TLS", [](Guest& guest) { guest.Read(100'000); }},
        {"silent after TLS", [](Guest& guest) { guest.Secure() && !guest.Read(100'000).empty(); }},
        {"one byte at a time",
            [](Guest& guest)
            {
                guest.Secure();
                // 30 bytes 20 ms apart take 600 ms, twice the limit set below. A limit that began
                // anew with each byte would never trip here; it has to cover the connecting as a
                // whole.
                for (char c : std::string(30, 'H'))
                {
                    guest.Write(&c, 1);
                    std::this_thread::sleep_for(20ms);
                }
            }},
    };
    for (const Case& each : cases)
    {
        SCOPED_TRACE(each.name);
        ScriptedServer server(each.script);
        auto settings = Trusting(server);
        settings.connectTimeout = 300ms;
        WebSocketClient socket(settings);
        socket.Connect(server.Address("wss"));
        ASSERT_TRUE(Ends(socket));
        EXPECT_EQ(socket.failure()->code, ETIMEDOUT);
    }
}

TEST(WebSocketClient, FailsWithACodeWhenThereIsNoSuchServer)
{
    std::string address;
    {
        // Lives just long enough to lend its port. After the block nobody listens there, and the
        // system refuses the connection.
        ScriptedServer gone([](Guest&) {});
        address = gone.Address("wss");
    }
    // The other three are a scheme without TLS, an address without a host and no address at all.
    // They are expected to fail with code 0, as no system error is behind them.
    for (const std::string& each : {address, std::string("ws://localhost"), std::string("wss://"), std::string("?")})
    {
        WebSocketClient socket({});
        socket.Connect(each);
        ASSERT_TRUE(Ends(socket)) << each;
        EXPECT_EQ(socket.failure()->code, each == address ? ECONNREFUSED : 0) << each;
    }
}

// Each server sends one good message first: it must arrive, and then the failure.
TEST(WebSocketClient, EndsAfterTheLastGoodMessage)
{
    const Bytes good = Pattern(2500);
    struct Case
    {
        const char* name;
        Bytes rest;
    };
    // The whole frame has 504 bytes, 4 of header and 500 of content. Cut to 300 it announces 500
    // but brings 296 before the script ends and the connection closes.
    Bytes cut = Guest::Frame(Pattern(500));
    cut.resize(300);
    // 5000 bytes exceed the limit of 4000 set below, while the good message of 2500 stays under
    // it. The bytes 3 and 232 are the close code 1000: even an orderly goodbye from the server
    // counts as an end with a failure.
    for (const Case& each : {Case{"cut in mid-frame", cut}, Case{"too large", Guest::Frame(Pattern(5000))},
             Case{"garbage", Bytes(100, 0xFF)}, Case{"goodbye", Guest::Frame({3, 232}, Guest::Kind::Close)}})
    {
        SCOPED_TRACE(each.name);
        ScriptedServer server(
            [&](Guest& guest)
            {
                guest.Welcome();
                guest.Send(good);
                guest.Write(each.rest.data(), each.rest.size());
            });
        auto settings = Trusting(server);
        settings.messageLimit = 4000;
        WebSocketClient socket(settings);
        socket.Connect(server.Address("wss"));
        ASSERT_TRUE(Ends(socket));
        EXPECT_TRUE(socket.failure().has_value());
        // The message must still be there after the failure, and be handed out just once.
        EXPECT_EQ(socket.Take(), std::vector<Bytes>{good});
        EXPECT_TRUE(socket.Take().empty());
    }
}

TEST(WebSocketClient, JoinsFragmentsHoweverTheyArrive)
{
    ScriptedServer server(
        [](Guest& guest)
        {
            guest.Welcome();
            Bytes all;
            auto add = [&](Bytes frame) { all.insert(all.end(), frame.begin(), frame.end()); };
            // One message in three fragments: only the first names its kind, and only the third
            // carries the mark of the last.
            add(Guest::Frame({1, 2}, Guest::Kind::Binary, false));
            add(Guest::Frame({3}, Guest::Kind::Continuation, false));
            add(Guest::Frame({}, Guest::Kind::Continuation)); // an empty end ends the message all the same
            add(Guest::Frame({}));                            // no message at all
            add(Guest::Frame({4}));
            // With a TLS record for each byte, headers and contents alike arrive in pieces.
            for (uint8_t byte : all)
                guest.Write(&byte, 1);
            guest.WaitForEnd();
        });
    WebSocketClient socket(Trusting(server));
    socket.Connect(server.Address("wss"));
    EXPECT_EQ(TakeMany(socket, 2), (std::vector<Bytes>{{1, 2, 3}, {4}}));
}

TEST(WebSocketClient, SaysGoodbyeWithoutWaiting)
{
    std::atomic<int> goodbyes = 0;
    // The script ends only when the client itself drops the connection, since the close frame gets
    // no reply. It counts 1 only for a proper goodbye.
    ScriptedServer server([&](Guest& guest) { goodbyes += guest.Welcome() && guest.WaitForEnd(); }); // never answers
    auto settings = Trusting(server);
    settings.closeTimeout = 50ms;
    for (int i = 0; i < 3; i++)
    {
        WebSocketClient socket(settings);
        socket.Connect(server.Address("wss"));
        ASSERT_TRUE(WaitFor([&] { return socket.everOpen(); }));
        socket.Close();
        // Closing again and sending after the close must do no harm, and everOpen is to be false
        // from the first Close on.
        socket.Close();
        socket.Send({1});
        EXPECT_FALSE(socket.everOpen());
    }
    // The server raises the count after the guest has gone, which may be later than the end of the
    // loop, so this waits.
    EXPECT_TRUE(WaitFor([&] { return goodbyes == 3; }));
}

// A player who quits says so, and leaves at once.
TEST(WebSocketClient, SaysGoodbyeAfterAllThatWasSent)
{
    // A plain vector, filled on the server's thread. The test may read it only once the atomic
    // flag is set, after the last entry.
    std::vector<size_t> heard;
    std::atomic<bool> done = false;
    ScriptedServer server(
        [&](Guest& guest)
        {
            guest.Welcome();
            // A close frame is noted as 0, which none of the messages sent below has as its size.
            while (auto frame = guest.Receive())
                heard.push_back(frame->first == Guest::Kind::Close ? 0 : frame->second.size());
            done = true;
        });
    WebSocketClient socket(Trusting(server));
    socket.Connect(server.Address("wss"));
    ASSERT_TRUE(WaitFor([&] { return socket.everOpen(); }));
    for (size_t size : {200'000, 2, 3})
        socket.Send(Bytes(size));
    // Follows straight on the messages, when the 200'000 bytes may still be under way. The goodbye
    // must neither overtake nor cut them.
    socket.Close();
    ASSERT_TRUE(WaitFor([&] { return done.load(); }));
    EXPECT_EQ(heard, (std::vector<size_t>{200'000, 2, 3, 0}));
}

TEST(WebSocketClient, CanBeDroppedAtAnyMoment)
{
    ScriptedServer server(
        [](Guest& guest)
        {
            guest.Welcome();
            for (int i = 0; i < 20; i++)
                guest.Send(Pattern(2000));
        });
    // The waits grow from 0 to 5.9 ms, so the client is destroyed at ever different stages of
    // connecting, sending and receiving. Nothing is compared; the test passes if no round crashes
    // or hangs.
    for (int i = 0; i < 60; i++)
    {
        WebSocketClient socket(Trusting(server));
        socket.Connect(server.Address("wss"));
        socket.Send(Pattern(3000));
        std::this_thread::sleep_for(i * 100us);
    }
}

TEST(WebSocketClient, ShowsEachArrivalOnTheNetworkThread)
{
    ScriptedServer server(
        [](Guest& guest)
        {
            guest.Welcome();
            for (uint8_t i = 1; i <= 4; i++)
                guest.Send({i});
            guest.WaitForEnd();
        });
    auto settings = Trusting(server);
    std::atomic<bool> elsewhere = false;
    // The thread's id is taken here, on the test's thread, and kept by value; asked for inside the
    // body it would be that of the calling thread.
    settings.onArrival = [&, main = std::this_thread::get_id()](std::span<const uint8_t> message)
    {
        elsewhere = std::this_thread::get_id() != main;
        if (message[0] == 4)
            throw std::runtime_error("four is too many");
        // True for 2, which is then missing from what Take gives: the function has dealt with that
        // message itself. For 1 and 3 it says false, and they stay for Take.
        return message[0] == 2;
    };
    WebSocketClient socket(settings);
    socket.Connect(server.Address("wss"));
    ASSERT_TRUE(Ends(socket));
    EXPECT_EQ(socket.Take(), (std::vector<Bytes>{{1}, {3}}));
    // What the function throws at the fourth message ends the connection, and its text becomes
    // that of the failure.
    EXPECT_EQ(socket.failure()->text, "four is too many");
    EXPECT_TRUE(elsewhere);
}
