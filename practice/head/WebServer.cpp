/*
 * Turns a callback into an HTTPS server on the loopback address. Accept takes one connection after
 * another and gives each its own Visitor, which shakes hands and then goes round Read, Reply and
 * Write until an error comes, the connection isn't to be kept or the reply asks to hang up. All
 * handlers run on the one thread that runs the context, so the callback's calls come one at a
 * time, and a slow one holds up every connection.
 */
#include <utility> // Beast 1.74 forgets it

#include "practice/head/WebServer.h"

#include "engine/base/Log.h"

#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/ssl.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>
#include <boost/beast/ssl.hpp>

namespace practice
{

namespace asio = boost::asio;
namespace http = boost::beast::http;
using tcp = asio::ip::tcp;
using boost::system::error_code;

struct WebServer::Network
{
    asio::io_context context{1};
    asio::ssl::context security{asio::ssl::context::tls_server};
    tcp::acceptor acceptor{context};
    Answer answer;

    void Accept();
};

namespace
{

// "/a?b=1" gives the path "/a" and the query "b=1". Without a question mark, end is the whole
// length, and the second min keeps substr from starting past it, which would throw. A header sent
// twice keeps its last value.
WebQuestion ToQuestion(const http::request<http::string_body>& request)
{
    WebQuestion question{.method = std::string(request.method_string()), .body = request.body()};
    std::string target(request.target());
    size_t end = std::min(target.find('?'), target.size());
    question.path = target.substr(0, end);
    question.query = target.substr(std::min(end + 1, target.size()));
    for (auto& field : request)
    {
        std::string name(field.name_string());
        std::transform(name.begin(), name.end(), name.begin(), [](unsigned char c) { return std::tolower(c); });
        question.headers[name] = std::string(field.value());
    }
    return question;
}

// One connection with its requests, one after the other.
class Visitor : public std::enable_shared_from_this<Visitor>
{
public:
    Visitor(tcp::socket socket, asio::ssl::context& security, const WebServer::Answer& answer)
        : stream(std::move(socket), security), timer(stream.get_executor()), answer(answer)
    {
    }

    void Welcome()
    {
        // The pointer in the pending handler is all that keeps a visitor alive. A handler that
        // starts nothing new lets go of it, and the socket closes with the visitor.
        stream.async_handshake(asio::ssl::stream_base::server,
            [self = shared_from_this()](error_code error)
            {
                if (!error)
                    self->Read();
            });
    }

private:
    void Read()
    {
        request = {};
        // Bytes that were read beyond this request stay in input for the next round, so it must
        // not be cleared here.
        http::async_read(stream, input, request,
            [self = shared_from_this()](error_code error, size_t)
            {
                if (!error)
                    self->Reply();
            });
    }

    void Reply()
    {
        WebReply reply = answer(ToQuestion(request));
        response = {};
        response.result(unsigned(reply.status));
        response.set(http::field::content_type, reply.type);
        if (!reply.redirection.empty())
            response.set(http::field::location, reply.redirection);
        response.keep_alive(request.keep_alive());
        response.body() = std::move(reply.body);
        response.prepare_payload();
        // The delay is a timer and not a sleep, so other connections are served meanwhile. With
        // hangUp the visitor ends after the wait, without a word.
        timer.expires_after(reply.late);
        timer.async_wait(
            [self = shared_from_this(), hangUp = reply.hangUp](error_code error)
            {
                if (!error && !hangUp)
                    self->Write();
            });
    }

    void Write()
    {
        http::async_write(stream, response,
            [self = shared_from_this()](error_code error, size_t)
            {
                if (!error && self->response.keep_alive())
                    self->Read();
            });
    }

    boost::beast::ssl_stream<tcp::socket> stream;
    asio::steady_timer timer;
    boost::beast::flat_buffer input;
    http::request<http::string_body> request;
    http::response<http::string_body> response;
    const WebServer::Answer& answer;
};

} // namespace

void WebServer::Network::Accept()
{
    acceptor.async_accept(
        [this](error_code error, tcp::socket socket)
        {
            if (error == asio::error::operation_aborted)
                return;
            if (!error)
                std::make_shared<Visitor>(std::move(socket), security, answer)->Welcome();
            Accept();
        });
}

WebServer::WebServer(const Certificate& certificate, int port, Answer answer) : network(std::make_unique<Network>())
{
    network->security.use_certificate_chain_file(certificate.server);
    network->security.use_private_key_file(certificate.server, asio::ssl::context::pem);
    network->answer = std::move(answer);

    tcp::endpoint place(asio::ip::address_v4::loopback(), uint16_t(port)); // nobody from outside
    network->acceptor.open(place.protocol());
    network->acceptor.set_option(tcp::acceptor::reuse_address(true));
    network->acceptor.bind(place);
    network->acceptor.listen();
    network->Accept();
    // Comes last: run() would return at once without the pending accept, and whatever throws above
    // does so before there is a thread to join.
    thread = std::thread([this] { network->context.run(); });
}

WebServer::~WebServer()
{
    // Pending handlers are dropped, not run, but one already running ends first; join waits for it
    // before the network goes.
    network->context.stop();
    thread.join();
}

// Asks the socket, so a server made with port 0 tells which port the system chose.
int WebServer::port() const { return network->acceptor.local_endpoint().port(); }

} // namespace practice
