#pragma once

#include "engine/net/HttpClient.h"

namespace engine
{

// A web request that a routine waits for. Whoever drops it, as a routine does that ends, gives it up.
//     HttpAnswer answer = co_await WebRequest::Send({.address = "https://example.org/list"});
class WebRequest
{
public:
    static std::shared_ptr<WebRequest> Send(HttpRequest request)
    {
        return std::make_shared<WebRequest>(std::move(request));
    }

    explicit WebRequest(HttpRequest request)
        : id(http.Send(std::move(request), [this](const HttpAnswer& received) { answer = received; }))
    {
    }
    ~WebRequest() { http.Cancel(id); }
    WebRequest(const WebRequest&) = delete;

    bool finished() const { return answer.has_value(); }
    HttpAnswer TakeResult() { return std::move(*answer); }

private:
    HttpClient& http = HttpClient::Current();
    std::optional<HttpAnswer> answer;
    HttpClient::RequestId id;
};

} // namespace engine
