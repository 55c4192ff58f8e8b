/*
 * Serves clients over TLS and WebSockets, with accepting, reading, writing and the tick all as
 * handlers of one io_context. Since a single thread runs it, the links need no locks. A SocketLink
 * passes the handshake, the HTTP request and the WebSocket upgrade, is handed to onGuest and then
 * reads until an error. Sending only queues; Write takes one message at a time from the queue.
 * Stop and Post are the ways in from other threads.
 */
#include <utility> // Beast 1.74 forgets it

#include "practice/Listener.h"

#include "engine/base/Log.h"

#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/post.hpp>
#include <boost/asio/ssl.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/ssl.hpp>
#include <boost/beast/websocket.hpp>
#include <boost/beast/websocket/ssl.hpp>

namespace practice
{

namespace asio = boost::asio;
using tcp = asio::ip::tcp;
using boost::system::error_code;
using Clock = std::chrono::steady_clock;

// The context is declared first because the acceptor and timer are built on it and must be
// destroyed before it.
struct Listener::Network
{
    asio::io_context context{1};
    asio::ssl::context security{asio::ssl::context::tls_server};
    tcp::acceptor acceptor{context};
    asio::steady_timer timer{context};
    std::function<void(std::shared_ptr<Link>)> onGuest;

    void Accept(const Mischief& mischief);
    void Tick(std::chrono::milliseconds interval, std::function<void()> tick);
};

namespace
{

// Has to be made as a shared pointer: each pending handler holds one, which keeps the link alive
// until its last operation is done.
class SocketLink : public Link, public std::enable_shared_from_this<SocketLink>
{
public:
    SocketLink(tcp::socket socket, asio::ssl::context& security, const Mischief& mischief)
        : stream(std::move(socket), security), timer(stream.get_executor()), mischief(mischief)
    {
        stream.binary(true);
        stream.next_layer().next_layer().set_option(tcp::no_delay(true));
    }

    // The steps run from the bottom up: handshake, then accept, then welcome. A failure in any of
    // them drops the last pointer, and onGuest never hears of the client.
    void Open(std::function<void(std::shared_ptr<Link>)> onGuest)
    {
        auto welcome = [self = shared_from_this(), onGuest](error_code error)
        {
            if (error)
                return;
            // Before the first Read, so that the guest's onMessage can be in place when a message
            // arrives.
            onGuest(self);
            self->Read();
        };
        auto accept = [self = shared_from_this(), welcome](error_code error, size_t)
        {
            if (error)
                return;
            self->path = std::string(self->request.target());
            self->stream.async_accept(self->request, welcome);
        };
        stream.next_layer().async_handshake(asio::ssl::stream_base::server,
            [self = shared_from_this(), accept](error_code error)
            {
                if (!error)
                    boost::beast::http::async_read(self->stream.next_layer(), self->input, self->request, accept);
            });
    }

    // After Close, messages are dropped. Garbage goes out as a message of its own and so counts
    // towards cutAfter.
    void Send(schema::Bytes message) override
    {
        if (closing)
            return;
        unsent.push_back({Clock::now() + mischief.late, std::move(message)});
        if (mischief.garbage)
            unsent.push_back({Clock::now() + mischief.late, schema::Bytes(50, 0xEE)});
        Write();
    }

    void Close() override
    {
        closing = true;
        Write();
    }

private:
    struct Late
    {
        Clock::time_point due;
        schema::Bytes message;
    };

    void Read()
    {
        stream.async_read(input,
            [self = shared_from_this()](error_code error, size_t size)
            {
                if (error)
                    return self->End();
                auto* bytes = static_cast<const uint8_t*>(self->input.cdata().data());
                // Copied, because consume gives the buffer's space up for the next message.
                // Consuming before the handler runs means that an exception leaves nothing behind.
                schema::Bytes message(bytes, bytes + size);
                self->input.consume(size);
                try
                {
                    if (self->onMessage)
                        self->onMessage(message);
                }
                catch (const std::exception& e) // costs that message
                {
                    engine::Log::Error("Practice server: {}", e.what());
                }
                self->Read();
            });
    }

    // Beast allows one write at a time, so writing guards the whole stretch from the timer to the
    // end of the write. A Send in between only queues, and the finished write calls here again.
    void Write()
    {
        if (writing || ended || mischief.stall)
            return;
        if (unsent.empty())
        {
            if (closing)
                SayGoodbye();
            return;
        }
        writing = true;
        // With cutAfter at 2, two messages leave whole and the third is cut. As writing stays
        // true, nothing follows it.
        if (mischief.cutAfter && sent++ >= *mischief.cutAfter)
            return Cut();
        timer.expires_at(unsent.front().due);
        timer.async_wait(
            [self = shared_from_this()](error_code)
            {
                // The buffer only points to the message, so it stays at the front of the queue
                // until the write is done.
                self->stream.async_write(asio::buffer(self->unsent.front().message),
                    [self](error_code error, size_t)
                    {
                        self->writing = false;
                        self->unsent.pop_front();
                        if (!error)
                            self->Write();
                    });
            });
    }

    // Half a message, then nothing.
    void Cut()
    {
        // The false says that more of the message is to come, so the client is left waiting for
        // the rest when the socket closes.
        stream.async_write_some(false, asio::buffer(unsent.front().message.data(), unsent.front().message.size() / 2),
            [self = shared_from_this()](error_code, size_t) { self->End(); });
    }

    void SayGoodbye()
    {
        writing = true; // the last thing written
        stream.async_close(
            boost::beast::websocket::close_code::normal, [self = shared_from_this()](error_code) { self->End(); });
    }

    // A failed read, a cut and a goodbye all lead here, and more than one may happen; only the
    // first gets through, so onClosed is called once.
    void End()
    {
        if (std::exchange(ended, true))
            return;
        error_code ignored;
        stream.next_layer().next_layer().close(ignored);
        if (auto tell = std::exchange(onClosed, nullptr))
            tell();
        // Letting go of both callbacks also frees whatever they hold, which could be this link
        // itself.
        onMessage = nullptr;
    }

    boost::beast::websocket::stream<boost::beast::ssl_stream<tcp::socket>> stream;
    asio::steady_timer timer;
    boost::beast::flat_buffer input;
    boost::beast::http::request<boost::beast::http::empty_body> request;
    std::deque<Late> unsent; // while writing, the first one is on its way
    const Mischief& mischief;
    int sent = 0;
    bool writing = false, closing = false, ended = false;
};

} // namespace

// One PEM file holds both the chain and the key. Port 0 lets the system choose, and port() then
// tells which. A port in use throws here. Clients are not served before Run.
Listener::Listener(const Certificate& certificate, int port, std::function<void(std::shared_ptr<Link>)> onGuest)
    : network(std::make_unique<Network>())
{
    network->security.use_certificate_chain_file(certificate.server);
    network->security.use_private_key_file(certificate.server, asio::ssl::context::pem);
    network->onGuest = std::move(onGuest);

    tcp::endpoint place(asio::ip::address_v4::loopback(), uint16_t(port)); // nobody from outside
    network->acceptor.open(place.protocol());
    network->acceptor.set_option(tcp::acceptor::reuse_address(true));
    network->acceptor.bind(place);
    network->acceptor.listen();
    network->Accept(mischief);
}

// Defined here because destroying the pointer needs the complete Network.
Listener::~Listener() = default;

int Listener::port() const { return network->acceptor.local_endpoint().port(); }

void Listener::Run(std::chrono::milliseconds interval, std::function<void()> tick)
{
    network->Tick(interval, std::move(tick));
    // An exception from a handler leaves run() but does not stop the context, so the loop goes
    // back in and the other pending work carries on.
    while (!network->context.stopped())
        try
        {
            network->context.run();
        }
        catch (const std::exception& e) // costs that tick
        {
            engine::Log::Error("Practice server: {}", e.what());
        }
}

void Listener::Stop() { network->context.stop(); }

void Listener::Post(std::function<void()> work) { asio::post(network->context, std::move(work)); }

// Each call accepts one client and then asks for the next, even after an error, unless the
// acceptor was cancelled. Mischief goes by reference, so later changes reach links already open.
void Listener::Network::Accept(const Mischief& mischief)
{
    acceptor.async_accept(
        [this, &mischief](error_code error, tcp::socket socket)
        {
            if (error == asio::error::operation_aborted)
                return;
            if (!error)
                std::make_shared<SocketLink>(std::move(socket), security, mischief)->Open(onGuest);
            Accept(mischief);
        });
}

void Listener::Network::Tick(std::chrono::milliseconds interval, std::function<void()> tick)
{
    timer.expires_after(interval);
    timer.async_wait(
        [this, interval, tick](error_code)
        {
            // Set again before the work, so that a tick that throws does not stop the clock.
            Tick(interval, tick);
            tick();
        });
}

} // namespace practice
