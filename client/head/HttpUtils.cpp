/*
 * Builds the requests for Post and Delete and passes both through one helper, so that they get the
 * same content type and treat the caller's headers alike. The caller receives the shared request
 * and can await it.
 */
#include "client/head/HttpUtils.h"

using namespace engine;

static HttpUtils::Request Send(HttpRequest request, HttpUtils::Headers extraHeaders)
{
    // Replaces whatever headers the request had, so the caller's must come in extraHeaders, which
    // are added behind.
    request.headers = {{"Content-Type", "application/json"}};
    request.headers.insert(request.headers.end(), extraHeaders.begin(), extraHeaders.end());
    return WebRequest::Send(std::move(request));
}

HttpUtils::Request HttpUtils::Post(std::string url, std::string body, Headers extraHeaders, int requestTimeoutSeconds)
{
    return Send({.method = HttpRequest::Method::Post,
                    .address = std::move(url),
                    .body = std::move(body),
                    .timeout = std::chrono::seconds(requestTimeoutSeconds)},
        std::move(extraHeaders));
}

HttpUtils::Request HttpUtils::Delete(std::string url, Headers extraHeaders, int requestTimeoutSeconds)
{
    return Send({.method = HttpRequest::Method::Delete,
                    .address = std::move(url),
                    .timeout = std::chrono::seconds(requestTimeoutSeconds)},
        std::move(extraHeaders));
}
