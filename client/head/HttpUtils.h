/*
 * Gives callers one way to send JSON: PostJson turns a record into text and passes it to Post, so
 * both share the same headers and timeout handling.
 */
#pragma once

#include "engine/net/WebRequest.h"
#include "engine/store/Json.h"
#include "engine/time/Routine.h"

// Requests with a JSON record as their body.
//     HttpAnswer answer = co_await HttpUtils::PostJson(url, GetNoticeParamsDTO{4}, {}, 10);
struct HttpUtils
{
    using Headers = std::vector<std::pair<std::string, std::string>>;
    using Request = std::shared_ptr<engine::WebRequest>;

    template <typename DTO>
    static Request PostJson(std::string url, const DTO& dto, Headers extraHeaders, int requestTimeoutSeconds)
    {
        return Post(std::move(url), engine::ToJson(dto), std::move(extraHeaders), requestTimeoutSeconds);
    }
    // The body goes out as it stands, so it must be JSON already.
    static Request Post(std::string url, std::string body, Headers extraHeaders, int requestTimeoutSeconds);
    static Request Delete(std::string url, Headers extraHeaders, int requestTimeoutSeconds);
};
