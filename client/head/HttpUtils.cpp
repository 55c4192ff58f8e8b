#include "client/head/HttpUtils.h"

#include "engine/net/WebRequest.h"

using namespace engine;

static Routine Send(HttpRequest request, HttpUtils::Headers extraHeaders, HttpUtils::Callback callback)
{
    request.headers = {{"Content-Type", "application/json"}};
    request.headers.insert(request.headers.end(), extraHeaders.begin(), extraHeaders.end());
    HttpAnswer answer = co_await WebRequest::Send(std::move(request));
    if (callback)
        callback(answer.succeeded(), answer);
}

Routine HttpUtils::Post(
    std::string url, std::string body, Headers extraHeaders, Callback callback, int requestTimeoutSeconds)
{
    return Send({.method = HttpRequest::Method::Post,
                    .address = std::move(url),
                    .body = std::move(body),
                    .timeout = std::chrono::seconds(requestTimeoutSeconds)},
        std::move(extraHeaders), std::move(callback));
}

Routine HttpUtils::Delete(std::string url, Headers extraHeaders, Callback callback, int requestTimeoutSeconds)
{
    return Send({.method = HttpRequest::Method::Delete,
                    .address = std::move(url),
                    .timeout = std::chrono::seconds(requestTimeoutSeconds)},
        std::move(extraHeaders), std::move(callback));
}
