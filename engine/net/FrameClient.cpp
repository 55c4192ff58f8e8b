#include <utility> // Asio 1.74 forgets it

#include "engine/net/FrameClient.h"
#include "engine/net/NetworkThread.h"

#include <boost/asio/connect.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/post.hpp>
#include <boost/asio/read.hpp>
#include <boost/asio/write.hpp>

namespace engine
{

namespace asio = boost::asio;
using tcp = asio::ip::tcp;
using boost::system::error_code;
using Length = std::array<uint8_t, 4>;

// The network's side. It lives until the last of its operations has ended. What stands below "shared" is used by both
// threads, all else by the network thread alone.
class FrameClient::Connection : public std::enable_shared_from_this<Connection>
{
    // A handler for an operation: goes on with the next step, or ends the connection with the operation's failure.
    template <typename Next>
    auto Then(Next next)
    {
        return [self = shared_from_this(), next](error_code error, auto&&... results)
        {
            if (self->ended)
                return;
            if (error)
                self->Fail(error.value(), error.message());
            else
                next(results...);
        };
    }

public:
    explicit Connection(size_t messageLimit) : messageLimit(messageLimit) {}

    template <typename Work>
    void Post(Work work)
    {
        asio::post(
            NetworkThread::context(), [self = shared_from_this(), work = std::move(work)]() mutable { work(*self); });
    }

    void Open(const std::string& host, int port)
    {
        resolver.async_resolve(host, std::to_string(port),
            Then([this](const tcp::resolver::results_type& found)
                { asio::async_connect(socket, found, Then([this](const tcp::endpoint&) { Begin(); })); }));
    }
    void Enqueue(Message message)
    {
        unsent.push_back(std::move(message));
        Write();
    }
    void End()
    {
        ended = true;
        resolver.cancel();
        error_code ignored; // it may be closed already
        socket.shutdown(tcp::socket::shutdown_both, ignored);
        socket.close(ignored);
    }

    // shared
    mutable std::mutex lock;
    bool everOpen = false;
    std::optional<Failure> failure;
    std::vector<Message> arrived;

private:
    void Begin()
    {
        open = true;
        {
            std::lock_guard guard(lock);
            everOpen = true;
        }
        ReadLength();
        Write();
    }

    void ReadLength()
    {
        asio::async_read(socket, asio::buffer(length), Then([this](size_t) { ReadBody(); }));
    }
    void ReadBody()
    {
        size_t size = size_t(length[0]) << 24 | length[1] << 16 | length[2] << 8 | length[3];
        if (size > messageLimit)
            return Fail(EMSGSIZE, fmt::format("a message of {} bytes is announced", size));
        incoming.resize(size);
        asio::async_read(socket, asio::buffer(incoming),
            Then(
                [this](size_t)
                {
                    {
                        std::lock_guard guard(lock);
                        arrived.push_back(std::exchange(incoming, {}));
                    }
                    ReadLength();
                }));
    }

    void Write()
    {
        if (!open || writing || unsent.empty())
            return;
        writing = true;
        uint32_t size = uint32_t(unsent.front().size());
        sentLength = {uint8_t(size >> 24), uint8_t(size >> 16), uint8_t(size >> 8), uint8_t(size)};
        std::array<asio::const_buffer, 2> frame{asio::buffer(sentLength), asio::buffer(unsent.front())};
        asio::async_write(socket, frame,
            Then(
                [this](size_t)
                {
                    writing = false;
                    unsent.pop_front();
                    Write();
                }));
    }

    void Fail(int code, std::string text)
    {
        End();
        std::lock_guard guard(lock);
        failure = Failure{code, std::move(text)};
    }

    const size_t messageLimit;
    tcp::resolver resolver{NetworkThread::context()};
    tcp::socket socket{NetworkThread::context()};
    Length length{}, sentLength{};
    Message incoming;
    std::deque<Message> unsent; // while writing, the first one is on its way
    bool open = false, writing = false, ended = false;
};

FrameClient::FrameClient(const std::string& host, int port, size_t messageLimit)
    : connection(std::make_shared<Connection>(messageLimit))
{
    connection->Post([host, port](Connection& self) { self.Open(host, port); });
}

void FrameClient::Send(Message message)
{
    if (connection)
        connection->Post(
            [message = std::move(message)](Connection& self) mutable { self.Enqueue(std::move(message)); });
}

void FrameClient::Close()
{
    if (auto closing = std::exchange(connection, nullptr))
        closing->Post([](Connection& self) { self.End(); });
}

bool FrameClient::everOpen() const
{
    if (!connection)
        return false;
    std::lock_guard guard(connection->lock);
    return connection->everOpen;
}

std::optional<FrameClient::Failure> FrameClient::failure() const
{
    if (!connection)
        return std::nullopt;
    std::lock_guard guard(connection->lock);
    return connection->failure;
}

std::vector<FrameClient::Message> FrameClient::Take()
{
    if (!connection)
        return {};
    std::lock_guard guard(connection->lock);
    return std::exchange(connection->arrived, {});
}

} // namespace engine
