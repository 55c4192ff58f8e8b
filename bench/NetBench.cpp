/*
 * Times round trips of small messages through the game's WebSocket client beside the same traffic
 * over bare TLS, and the single frame that hands over a pile of received messages. The other end
 * is a ScriptedServer, whose lambda echoes or sends. In GameConnection the calling thread sends
 * the first message and waits on a promise, while the arrival callback sends the further ones.
 */
#include "client/protocol/connection/WSIOController.h"
#include "engine/scene/Runtime.h"
#include "schema/Build.h"
#include "tests/engine/net/ScriptedServer.h"

#include <benchmark/benchmark.h>

#include <future>

using Bytes = ScriptedServer::Bytes;
using Clock = std::chrono::steady_clock;

namespace
{

constexpr size_t messageSize = 200; // a usual update

// Takes a copy, since nth_element reorders it. Needs at least one value; of 31 it gives the 16th
// in order.
double Median(std::vector<double> values)
{
    std::nth_element(values.begin(), values.begin() + std::ptrdiff_t(values.size() / 2), values.end());
    return values[values.size() / 2];
}

// Sends a message over the game's connection and waits for its echo, again and again, all on the network thread.
class GameConnection
{
public:
    explicit GameConnection(const ScriptedServer& server)
    {
        engine::WebSocketClient::Settings settings{.extraAuthorities = server.authorities};
        settings.onArrival = [this](std::span<const uint8_t>)
        {
            // With a count of 3, RoundTrips sends the first message, the first two arrivals send
            // the others, and the third leaves 0 and ends the run. The clock is read here, so
            // waking the waiting thread isn't measured.
            if (--left > 0)
                client->Send(Bytes(messageSize));
            else
                done.set_value(Clock::now());
            return true;
        };
        // Stored before Connect, because the callback sends through this member.
        client = std::make_unique<engine::WebSocketClient>(settings);
        client->Connect(server.Address("wss"));
    }
    double RoundTrips(int count)
    {
        // Both are set before the first Send, as the echo may arrive on the other thread at once.
        // A promise can be fulfilled only once, so each run needs a new one.
        left = count;
        done = {};
        auto start = Clock::now();
        client->Send(Bytes(messageSize));
        return std::chrono::duration<double>(done.get_future().get() - start).count() / count;
    }

private:
    std::atomic<int> left = 0;
    std::promise<Clock::time_point> done;
    // Declared last and so destroyed first, while the members that its callback uses still exist.
    std::unique_ptr<engine::WebSocketClient> client;
};

// The same over nothing but TLS.
class BareConnection
{
public:
    explicit BareConnection(const ScriptedServer& server)
    {
        socket = ::socket(AF_INET, SOCK_STREAM, 0);
        sockaddr_in place{.sin_family = AF_INET, .sin_port = htons(uint16_t(server.port))};
        place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        connect(socket, reinterpret_cast<sockaddr*>(&place), sizeof(place));
        // Without this, small writes could be held back until earlier ones are acknowledged.
        int yes = 1;
        setsockopt(socket, IPPROTO_TCP, TCP_NODELAY, &yes, sizeof(yes));
        SSL_set_fd(session, socket);
        SSL_connect(session);
    }
    ~BareConnection()
    {
        SSL_free(session);
        SSL_CTX_free(context);
        // SSL_set_fd leaves the closing of the socket to its caller.
        close(socket);
    }
    double RoundTrips(int count)
    {
        Bytes message(messageSize);
        auto start = Clock::now();
        for (int i = 0; i < count; i++)
        {
            SSL_write(session, message.data(), int(message.size()));
            // A read may bring fewer bytes than asked for, say 150 and then 50, so it goes on
            // until the whole echo is there.
            for (int got = 0; got < int(message.size());)
                got += std::max(SSL_read(session, message.data(), int(message.size()) - got), 0);
        }
        return std::chrono::duration<double>(Clock::now() - start).count() / count;
    }

private:
    SSL_CTX* context = SSL_CTX_new(TLS_client_method());
    SSL* session = SSL_new(context);
    int socket;
};

} // namespace

static void RoundTripBesideBareTls(benchmark::State& state)
{
    ScriptedServer game(
        [](ScriptedServer::Guest& guest)
        {
            guest.Welcome();
            while (auto frame = guest.Receive())
                guest.Send(frame->second);
        });
    ScriptedServer bare(
        [](ScriptedServer::Guest& guest)
        {
            guest.Secure();
            for (Bytes message = guest.Read(messageSize); !message.empty(); message = guest.Read(messageSize))
                guest.Write(message.data(), message.size());
        });
    // Declared after the servers, so the connections end before them.
    GameConnection ours(game);
    BareConnection plain(bare);
    // The results are dropped, to keep the start of both connections out of the figures.
    ours.RoundTrips(100);
    plain.RoundTrips(100);

    std::vector<double> our, their;
    for (auto _ : state) // by turns, so that both meet the same machine
    {
        our.push_back(ours.RoundTrips(500));
        their.push_back(plain.RoundTrips(500));
    }
    state.counters["us"] = Median(our) * 1e6;
    state.counters["bare_us"] = Median(their) * 1e6;
    state.counters["ratio"] = Median(our) / Median(their); // aim: 1.3
}
BENCHMARK(RoundTripBesideBareTls)->Iterations(31)->Unit(benchmark::kMillisecond);

// What a frame takes to hand over 10,000 messages that came while the game was busy.
static void QueuedMessagesInOneFrame(benchmark::State& state)
{
    static constexpr uint64_t count = 10'000;
    for (auto _ : state)
    {
        std::promise<void> sent;
        ScriptedServer server(
            [&](ScriptedServer::Guest& guest)
            {
                guest.Welcome();
                for (uint64_t i = 0; i < count; i++)
                    guest.Send(schema::ServerMessage(zell::servermsg::HumanoidSimpleStats(i, 0, 1, 1, 1, 1)));
                sent.set_value();
                guest.WaitForEnd();
            });
        engine::extraAuthorities = server.authorities;
        engine::Runtime runtime;
        auto& connection = engine::NewObject("connection").Add<WSIOController>();
        uint64_t next = 0, misplaced = 0;
        bool open = false;
        connection.InitClient(
            [&](bool accepted, auto&, IRemoteIOHandle& handle)
            {
                open = accepted;
                // Ids count up from 0, so next is both the number received and the id expected.
                // After a gap each later message counts as misplaced too.
                handle.SetRecvServerMsgCB(
                    [&](auto&, auto& message) { misplaced += message->msg_as_HumanoidSimpleStats()->id() != next++; });
            },
            fmt::format("localhost:{}", server.port));
        while (!open)
            runtime.Frame(0.001);
        // No frame runs between the opening and the measured one, so the messages pile up.
        sent.get_future().wait();
        std::this_thread::sleep_for(std::chrono::milliseconds(100)); // the last ones are on their way

        auto start = Clock::now();
        runtime.Frame(0.001);
        // Only this one frame counts; setting up the server and the connection doesn't.
        state.SetIterationTime(std::chrono::duration<double>(Clock::now() - start).count());
        state.counters["handed_over"] = double(next);
        state.counters["misplaced"] = double(misplaced);
    }
}
BENCHMARK(QueuedMessagesInOneFrame)->UseManualTime()->Iterations(15)->Unit(benchmark::kMillisecond);
