/*
 * Carries whole messages over one TCP connection, with the socket work done on the network's
 * thread. The client's calls post work to a Connection there, which looks up the host, connects,
 * then reads and writes in two independent chains of operations. Messages and the first failure go
 * into an inbox whose contents it shares with the client. The Connection's own state has no lock,
 * so only work and handlers on that thread may touch it.
 */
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

// The network's side, on its thread. It lives until the last of its operations has ended.
class FrameClient::Connection : public std::enable_shared_from_this<Connection>
{
    // A handler for an operation: goes on with the next step, or ends the connection with the operation's failure.
    template <typename Next>
    auto Then(Next next)
    {
        // Holding self keeps the object alive while the operation is pending, so next may capture
        // a bare this. After End() the pending handlers still run, and ended makes them return
        // without recording a failure.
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
    Connection(const Inbox& inbox, size_t messageLimit) : inbox(inbox), messageLimit(messageLimit) {}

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

private:
    void Begin()
    {
        open = true;
        inbox.SetOpen();
        ReadLength();
        Write();
    }

    void ReadLength()
    {
        asio::async_read(socket, asio::buffer(length), Then([this](size_t) { ReadBody(); }));
    }
    void ReadBody()
    {
        // The bytes 0, 1, 2, 3 give 66051. The limit is checked before resize(), so an announced
        // length alone can't claim memory beyond it. A length of 0 gives an empty message.
        size_t size = size_t(length[0]) << 24 | length[1] << 16 | length[2] << 8 | length[3];
        if (size > messageLimit)
            return Fail(EMSGSIZE, fmt::format("a message of {} bytes is announced", size));
        incoming.resize(size);
        asio::async_read(socket, asio::buffer(incoming),
            Then(
                [this](size_t)
                {
                    inbox.Add(std::exchange(incoming, {}));
                    ReadLength();
                }));
    }

    void Write()
    {
        // One write at a time, since the parts of two would mix on the stream. Messages queued
        // while connecting wait until Begin() calls this, later ones until the finished write
        // does.
        if (!open || writing || unsent.empty())
            return;
        writing = true;
        uint32_t size = uint32_t(unsent.front().size());
        sentLength = {uint8_t(size >> 24), uint8_t(size >> 16), uint8_t(size >> 8), uint8_t(size)};
        // The buffers only point at sentLength and the front message, so both must stay unchanged
        // until the handler runs. Appending to a deque leaves its elements in place.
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
        inbox.Fail(code, std::move(text));
    }

    Inbox inbox;
    const size_t messageLimit;
    tcp::resolver resolver{NetworkThread::context()};
    tcp::socket socket{NetworkThread::context()};
    Length length{}, sentLength{};
    Message incoming;
    std::deque<Message> unsent; // while writing, the first one is on its way
    bool open = false, writing = false, ended = false;
};

FrameClient::FrameClient(const std::string& host, int port, size_t messageLimit)
    : connection(std::make_shared<Connection>(*this, messageLimit))
{
    // Posted after make_shared() because shared_from_this() needs an owner, which doesn't exist
    // yet in Connection's constructor.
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
    // A fresh inbox parts the client from the old contents, which the Connection may still fill
    // until End() runs.
    Inbox::operator=({});
}

} // namespace engine
