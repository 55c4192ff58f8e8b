/*
 * Carries binary messages over a TLS WebSocket. The client's methods only post work; a Connection
 * does it on the network thread, where its state needs no lock. Connecting is a chain of handlers:
 * Open, ConnectTo, SecureIt, AskForWebSocket, Begin. After that each delivered message starts the
 * next read, and a queue feeds one write at a time. Messages and failures reach the caller through
 * the Inbox. A failure or a finished goodbye sets ended, after which handlers still to come return
 * early.
 */
#include <utility> // Beast 1.74 forgets it

#include "engine/net/NetworkThread.h"
#include "engine/net/WebAddress.h"
#include "engine/net/WebSocketClient.h"

#include <boost/asio/connect.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/post.hpp>
#include <boost/asio/ssl.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/ssl.hpp>
#include <boost/beast/websocket.hpp>
#include <boost/beast/websocket/ssl.hpp>

namespace engine
{

namespace asio = boost::asio;
namespace ssl = asio::ssl;
namespace websocket = boost::beast::websocket;
using tcp = asio::ip::tcp;
using boost::system::error_code;

// The network's side of a client, on its thread. It lives until the last of its operations has ended, which may be
// after the client.
class WebSocketClient::Connection : public std::enable_shared_from_this<Connection>
{
public:
    Connection(const Inbox& inbox, Settings settings) : inbox(inbox), settings(std::move(settings)) {}

    // One thread runs the context, so a Connect, a Send and a Close posted one after the other are
    // carried out in that order. The handler is mutable so that the work can move its message out.
    template <typename Work>
    void Post(Work work)
    {
        asio::post(network, [self = shared_from_this(), work = std::move(work)]() mutable { work(*self); });
    }

    void Open(const std::string& text);
    void Enqueue(Message message);
    void SayGoodbye();

private:
    using Stream = websocket::stream<boost::beast::ssl_stream<tcp::socket>>;

    // A handler for an operation: goes on with the next step, or ends the connection with the operation's failure.
    template <typename Next>
    auto Then(Next next)
    {
        return [self = shared_from_this(), next](error_code error, auto&&... results)
        {
            // Cancelling doesn't reach a handler that is already queued with success, so the flag
            // has to stop it. It also keeps cancelled operations from reporting a second failure.
            if (self->ended)
                return;
            if (error)
                self->Fail(error);
            else
                (self.get()->*next)(results...);
        };
    }

    void PrepareStream();
    void ConnectTo(const tcp::resolver::results_type& endpoints);
    void SecureIt(const tcp::endpoint& endpoint);
    void AskForWebSocket();
    void Begin();
    void Read();
    void Deliver(size_t size);
    void Write();
    void Written(size_t size);
    void Leave();

    void Fail(error_code error);
    void Fail(int code, std::string text);
    void LimitTime(std::chrono::milliseconds delay, std::function<void()> whenLate);
    void Abandon();

    Inbox inbox;
    Settings settings;
    WebAddress address;
    asio::io_context& network = NetworkThread::context();
    tcp::resolver resolver{network};
    asio::steady_timer deadline{network};
    ssl::context security{ssl::context::tls_client};
    std::optional<Stream> stream;
    boost::beast::flat_buffer input;
    // A deque, because adding at its end leaves the first message in place while the socket still
    // reads its bytes.
    std::deque<Message> unsent; // while writing, the first one is on its way
    bool open = false, writing = false, saidGoodbye = false;
    bool ended = false; // nothing more is expected of this connection
};

// --- connecting -----------------------------------------------------------------------------------------------

void WebSocketClient::Connection::Open(const std::string& text)
{
    auto parsed = WebAddress::Parse(text);
    if (!parsed || parsed->scheme != "wss")
        return Fail(0, "no secure WebSocket address: " + text);
    address = *parsed;
    // An exception that escaped from here would only be logged by the network thread's loop, and
    // the client would never hear of the failure.
    try
    {
        PrepareStream();
    }
    catch (const boost::system::system_error& e) // such as an unreadable file of authorities
    {
        return Fail(e.code().value(), e.what());
    }
    // One deadline spans the look-up, the TCP connection and both handshakes, until Begin cancels
    // it. An expiry that is already queued by then finds open set and does nothing.
    LimitTime(settings.connectTimeout,
        [this]
        {
            if (!open)
                Fail(ETIMEDOUT, "connection has timed out");
        });
    resolver.async_resolve(address.host, address.port, Then(&Connection::ConnectTo));
}

// Trusts the system's authorities. Their file is read once: that takes longer than a handshake.
static void TrustSystem(SSL_CTX* security)
{
    static X509_STORE* const fromFile = []
    {
        X509_STORE* store = X509_STORE_new();
        X509_STORE_set_default_paths(store);
        return store;
    }();
    // The store may hold revocation lists as well, for which X509_OBJECT_get0_X509 returns null.
    // Adding a certificate takes another reference to it, so all connections share the parsed
    // ones.
    auto* entries = X509_STORE_get0_objects(fromFile);
    for (int i = 0; i < sk_X509_OBJECT_num(entries); i++)
        if (X509* authority = X509_OBJECT_get0_X509(sk_X509_OBJECT_value(entries, i)))
            X509_STORE_add_cert(SSL_CTX_get_cert_store(security), authority);
    SSL_CTX_set_default_verify_dir(security); // single files are looked up when needed
}

void WebSocketClient::Connection::PrepareStream()
{
    security.set_options(ssl::context::no_tlsv1 | ssl::context::no_tlsv1_1);
    security.set_verify_mode(ssl::verify_peer);
    TrustSystem(security.native_handle());
    if (!settings.extraAuthorities.empty())
        security.load_verify_file(settings.extraAuthorities);
    // The session takes its options and verify mode from the context at the moment it is made, so
    // the context has to be set up before this line.
    stream.emplace(network, security);

    // The certificate must be made out to this host; the server learns which one we came for.
    SSL* session = stream->next_layer().native_handle();
    X509_VERIFY_PARAM* expected = SSL_get0_param(session);
    bool numeric = X509_VERIFY_PARAM_set1_ip_asc(expected, address.host.c_str());
    bool prepared = numeric || (X509_VERIFY_PARAM_set1_host(expected, address.host.c_str(), 0) &&
                                   SSL_set_tlsext_host_name(session, address.host.c_str()));
    if (!prepared)
        throw boost::system::system_error(EINVAL, boost::system::generic_category(), "host name");

    stream->binary(true);
    // Each message leaves as a single frame.
    stream->auto_fragment(false);
    // A longer message fails the read, which ends the connection.
    stream->read_message_max(settings.messageLimit);
}

void WebSocketClient::Connection::ConnectTo(const tcp::resolver::results_type& endpoints)
{
    // Tries the found endpoints in turn until one accepts; only when none does is it a failure.
    asio::async_connect(boost::beast::get_lowest_layer(*stream), endpoints, Then(&Connection::SecureIt));
}

void WebSocketClient::Connection::SecureIt(const tcp::endpoint&)
{
    error_code ignored; // a socket that keeps small messages back a while still works
    boost::beast::get_lowest_layer(*stream).set_option(tcp::no_delay(true), ignored);
    stream->next_layer().async_handshake(ssl::stream_base::client, Then(&Connection::AskForWebSocket));
}

void WebSocketClient::Connection::AskForWebSocket()
{
    // The Host header leaves out the port that is usual for wss: "play.example.org" for 443, but
    // "play.example.org:8443" otherwise. Parse took the brackets off an IPv6 address; here they
    // must return, or the port couldn't be told from the address, as in "[::1]:8443".
    bool usual = address.port == "443";
    bool numericV6 = address.host.find(':') != std::string::npos;
    std::string host = numericV6 ? "[" + address.host + "]" : address.host;
    stream->async_handshake(usual ? host : host + ":" + address.port, address.path, Then(&Connection::Begin));
}

// Messages sent while connecting have piled up in unsent, since Write does nothing before open is
// set. The Write here starts them off.
void WebSocketClient::Connection::Begin()
{
    deadline.cancel();
    open = true;
    inbox.SetOpen();
    Read();
    Write();
}

// --- messages -------------------------------------------------------------------------------------------------

void WebSocketClient::Connection::Read() { stream->async_read(input, Then(&Connection::Deliver)); }

void WebSocketClient::Connection::Deliver(size_t size)
{
    if (saidGoodbye)
        return; // the closing handshake reads on by itself
    auto* bytes = static_cast<const uint8_t*>(input.cdata().data());
    try
    {
        // An empty message counts as taken and reaches neither onArrival nor the inbox. The span
        // points into the input buffer, so it is valid only during the call.
        bool taken = size == 0 || (settings.onArrival && settings.onArrival({bytes, size}));
        if (!taken)
            inbox.Add({bytes, bytes + size});
    }
    catch (const std::exception& e)
    {
        return Fail(EPROTO, e.what());
    }
    // Without this the next message would be appended behind the old bytes, and Deliver would hand
    // out the old ones again.
    input.consume(size);
    Read();
}

void WebSocketClient::Connection::Enqueue(Message message)
{
    // What is posted after the goodbye is dropped; what was queued before it still leaves.
    if (ended || saidGoodbye)
        return;
    unsent.push_back(std::move(message));
    Write();
}

// A stream allows one write at a time. Enqueue, Begin and Written may all call this at any point,
// as it returns unless the connection is open, idle and has something to send.
void WebSocketClient::Connection::Write()
{
    if (!open || writing || unsent.empty())
        return;
    writing = true;
    stream->async_write(asio::buffer(unsent.front()), Then(&Connection::Written));
}

void WebSocketClient::Connection::Written(size_t)
{
    writing = false;
    unsent.pop_front();
    // This may start the next message and set writing again, so the goodbye waits for an empty
    // queue. With two messages left at Close, the first Written starts the second, and the second
    // Written calls Leave.
    Write();
    if (saidGoodbye && !writing)
        Leave();
}

// --- the end --------------------------------------------------------------------------------------------------

void WebSocketClient::Connection::SayGoodbye()
{
    if (ended)
        return;
    if (!open)
        return Abandon();
    saidGoodbye = true;
    // The one time limit covers both the rest of the queue and the closing handshake.
    LimitTime(settings.closeTimeout, [this] { Abandon(); });
    if (!writing)
        Leave();
}

void WebSocketClient::Connection::Leave()
{
    // Goes without Then, because the connection is over whether the closing handshake succeeds or
    // not.
    stream->async_close(websocket::close_code::normal, [self = shared_from_this()](error_code) { self->Abandon(); });
}

void WebSocketClient::Connection::Fail(error_code error)
{
    std::string text = error.message();
    // A refused certificate shows up as a general handshake error. The verify result adds the
    // actual reason, for example that it has expired.
    if (stream && !open)
        if (long reason = SSL_get_verify_result(stream->next_layer().native_handle()); reason != X509_V_OK)
            text += fmt::format(" ({})", X509_verify_cert_error_string(reason));
    Fail(error.value(), std::move(text));
}

void WebSocketClient::Connection::Fail(int code, std::string text)
{
    // Abandon comes first: it sets ended, so that the operations it cancels don't report failures
    // of their own.
    Abandon();
    inbox.Fail(code, std::move(text));
}

// Gives the current phase a time to end by itself.
void WebSocketClient::Connection::LimitTime(std::chrono::milliseconds delay, std::function<void()> whenLate)
{
    // Setting a new time cancels the wait before it, whose handler then sees an error. So only the
    // latest phase has a limit.
    deadline.expires_after(delay);
    // The handler holds self beside whenLate, which is why callers may capture a bare this.
    deadline.async_wait(
        [self = shared_from_this(), whenLate = std::move(whenLate)](error_code cancelled)
        {
            if (!cancelled && !self->ended)
                whenLate();
        });
}

// Ends every operation that is still under way; their handlers find nothing left to do.
void WebSocketClient::Connection::Abandon()
{
    // May run more than once, such as after the closing handshake and before that by its time
    // limit; repeating the steps does no harm.
    ended = true;
    deadline.cancel();
    resolver.cancel();
    if (!stream)
        return;
    error_code ignored; // it may be closed already
    boost::beast::get_lowest_layer(*stream).close(ignored);
}

// --- the game's side --------------------------------------------------------------------------------------------

WebSocketClient::WebSocketClient(Settings settings)
    : connection(std::make_shared<Connection>(*this, std::move(settings)))
{
}

void WebSocketClient::Connect(const std::string& address)
{
    if (connection)
        connection->Post([address](Connection& self) { self.Open(address); });
}

void WebSocketClient::Send(Message message)
{
    if (connection)
        connection->Post(
            [message = std::move(message)](Connection& self) mutable { self.Enqueue(std::move(message)); });
}

void WebSocketClient::Close()
{
    // Emptying the pointer first makes a second Close, such as the destructor's, post nothing, and
    // turns later calls of Send and Connect into no-ops. The posted work keeps the Connection
    // alive for its goodbye.
    if (auto closing = std::exchange(connection, nullptr))
        closing->Post([](Connection& self) { self.SayGoodbye(); });
    Inbox::operator=({});
}

} // namespace engine
