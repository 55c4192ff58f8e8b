#pragma once

#include "engine/net/Authorities.h"

namespace engine
{

struct HttpRequest
{
    enum class Method
    {
        Get,
        Post,
        Delete
    };

    Method method = Method::Get;
    std::string address;
    std::vector<std::pair<std::string, std::string>> headers; // sent in this order, names unchanged
    std::string body;
    std::chrono::milliseconds timeout{5000}; // for the whole exchange
    size_t answerLimit = 16 << 20;
    int redirectLimit = 10;
    // "sha256//" and the sum of the server's public key in Base64: then that key alone decides whether the server is
    // trusted, whoever has signed its certificate.
    std::string pinnedKey;
    std::string extraAuthorities = engine::extraAuthorities;
};

struct HttpAnswer
{
    enum class Result
    {
        Success,
        ConnectionFailure, // no answer: no connection, refused certificate, time-out
        ErrorStatus,       // the server answered 400 or above
        DataFailure,       // a request that cannot be sent as it is, or an answer that breaks off or is too large
    };

    static constexpr const char* timeoutText = "Request timeout";

    Result result = Result::ConnectionFailure;
    int status = 0;    // 0 without an answer
    std::string error; // for people; timeoutText when time ran out
    std::string body;
    std::string address; // the one that answered, after redirections

    bool succeeded() const { return result == Result::Success; }
    bool timedOut() const { return error == timeoutText; }
};

// Carries the exchanges of one client.
class HttpCarrier
{
public:
    using RequestId = int;
    using Finished = std::vector<std::pair<RequestId, HttpAnswer>>;

    virtual ~HttpCarrier() = default;
    virtual void Add(RequestId id, HttpRequest request) = 0;
    virtual void Cancel(RequestId id) = 0;
    virtual Finished TakeFinished() = 0;
};

// Sends web requests on a thread of its own and hands their answers over on the main thread, in Deliver().
//     http.Send({.address = "https://example.org/list"}, [](const HttpAnswer& answer) { ... });
// Certificates are always checked. Neither headers nor a body ever reach another server by a redirection.
class HttpClient
{
public:
    using Callback = std::function<void(const HttpAnswer&)>;
    using RequestId = HttpCarrier::RequestId;

    // Tests may put another in place of the network, for the clients that are made from then on.
    static std::function<std::unique_ptr<HttpCarrier>()> newCarrier;

    HttpClient();
    ~HttpClient();
    static HttpClient& Current(); // the first one there is: the program's
    HttpClient(const HttpClient&) = delete;

    RequestId Send(HttpRequest request, Callback callback);
    void Cancel(RequestId id); // no callback follows; does nothing for a finished request
    void Deliver();            // once a frame: calls back for each finished request

private:
    std::unique_ptr<HttpCarrier> carrier;
    std::unordered_map<RequestId, Callback> callbacks;
    RequestId lastId = 0;
};

} // namespace engine
