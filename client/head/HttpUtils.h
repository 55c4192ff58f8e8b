#pragma once

#include "engine/net/HttpClient.h"
#include "engine/store/Json.h"
#include "engine/time/Routine.h"

// Single requests with a JSON record as their body. Each is a routine that ends with its callback; the exchange can
// only be read during that.
//     Start(HttpUtils::PostJson(url, GetNoticeParamsDTO{4}, {}, [](bool ok, const HttpAnswer& exchange) { ... }, 10));
struct HttpUtils
{
    using Headers = std::vector<std::pair<std::string, std::string>>;
    using Callback = std::function<void(bool ok, const engine::HttpAnswer& exchange)>;

    template <typename DTO>
    static engine::Routine PostJson(
        std::string url, const DTO& dto, Headers extraHeaders, Callback callback, int requestTimeoutSeconds)
    {
        return Post(
            std::move(url), engine::ToJson(dto), std::move(extraHeaders), std::move(callback), requestTimeoutSeconds);
    }
    static engine::Routine Post(
        std::string url, std::string body, Headers extraHeaders, Callback callback, int requestTimeoutSeconds);
    static engine::Routine Delete(std::string url, Headers extraHeaders, Callback callback, int requestTimeoutSeconds);
};
