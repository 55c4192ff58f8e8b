/*
 * Runs the practice host inside the client's process and joins the two by byte queues instead of a
 * socket. The client's commands wait in the connection and the host's replies in a MemoryLink; one
 * frame hands over the commands, ticks the host for the time that has passed, and then delivers
 * the replies. Connections hold the island weakly, so they notice when the server has gone.
 */
#include "tests/play/MemoryServer.h"

#include "engine/base/Guarded.h"
#include "practice/Host.h"
#include "schema/Build.h"

struct MemoryServer::Island
{
    explicit Island(practice::Settings settings) : host(WithClock(settings), mischief) {}

    // Stands before host, as does mischief, because the host is built from both: its settings read
    // this clock through a captured pointer to the island.
    std::chrono::system_clock::time_point now = std::chrono::system_clock::now(); // then the client's time
    practice::Mischief mischief;
    practice::Host host;

private:
    practice::Settings& WithClock(practice::Settings& settings)
    {
        settings.now = [this] { return now; };
        return settings;
    }
};

namespace
{

// What the client says arrives with its next frame, and the answer with that frame.
class MemoryConnection : public WSIOController
{
public:
    std::weak_ptr<MemoryServer::Island> island; // none once the server has gone
    std::shared_ptr<MemoryLink> link;           // none once closed

    void OnStart() override
    {
        if (auto server = island.lock())
            server->host.Welcome(link);
        Accept();
    }
    void OnFrame() override
    {
        auto server = island.lock();
        // While it stalls, commands stay queued and no time is added up, so there is no rush of
        // ticks afterwards.
        if (!server || !link || server->mischief.stall)
            return;
        server->now = clock().utc();
        for (const schema::Bytes& command : std::exchange(commands, {}))
            engine::Guarded("a command", [&] { link->onMessage(command); });
        constexpr double interval = std::chrono::duration<double>(practice::Host::interval).count();
        // Whole intervals are ticked and the rest is kept: a frame of 2.5 intervals gives two
        // ticks and leaves half of one for the next.
        for (time += clock().unscaledDelta(); time >= interval; time -= interval)
            engine::Guarded("the island", [&] { server->host.Tick(); });
        for (const schema::Bytes& message : std::exchange(link->messages, {}))
            engine::Guarded("a message", [&] { Receive(message); });
        // Checked after the messages, so that the last words arrive before the end; one of them
        // may also have closed the link already.
        if (link && link->closing)
            End(ConnectionFailure{.text = "the server has closed the connection"});
    }
    void OutputBytes(std::vector<uint8_t> bytes) override { commands.push_back(std::move(bytes)); }
    void SetCloseCB(CloseCB callback) override { onClosed = std::move(callback); }
    void CloseConnection() override { End({}); }
    void StartKeepAlive() override {} // its answers would take no time

private:
    void End(const std::optional<ConnectionFailure>& failure)
    {
        // Empties link first, so a second or nested call finds nothing and nobody is told twice.
        auto ended = std::exchange(link, nullptr);
        if (!ended)
            return;
        if (!island.expired())
            ended->onClosed();
        if (onClosed)
            onClosed(*this, failure);
    }

    std::vector<schema::Bytes> commands;
    CloseCB onClosed;
    double time = 0;
};

} // namespace

MemoryServer::MemoryServer(const practice::Settings& settings) : island(std::make_shared<Island>(settings))
{
    GameController::connect = [this](engine::SceneObject& carrier, const std::string& address, auto accepted)
    {
        client = std::make_shared<MemoryLink>();
        // An address such as "memory/7" gives the path "/7"; without a slash the link keeps "/".
        if (size_t tribe = address.find('/'); tribe != address.npos)
            client->path = address.substr(tribe);
        auto& connection = carrier.Add<MemoryConnection>();
        connection.island = island;
        connection.link = client;
        connection.InitClient(std::move(accepted), address);
    };
}

MemoryServer::~MemoryServer() { GameController::connect = before; }

std::shared_ptr<MemoryLink> MemoryServer::Join(const std::string& token, const std::string& joinToken)
{
    auto link = std::make_shared<MemoryLink>();
    island->host.Welcome(link);
    zell::clientmsg::JoinT join;
    join.token = token;
    join.extra = joinToken;
    join.timestamp = std::chrono::duration_cast<std::chrono::seconds>(island->now.time_since_epoch()).count();
    link->onMessage(schema::ClientMessage(join));
    return link;
}

void MemoryServer::Behave(practice::Mischief mischief) { island->mischief = mischief; }

void MemoryServer::Say(schema::Bytes message) { client->Send(std::move(message)); }
