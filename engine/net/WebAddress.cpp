/*
 * Takes web addresses apart with libcurl's URL parser, and escapes text for use inside them.
 */
#include "engine/net/WebAddress.h"

#include <curl/curl.h>

namespace engine
{

std::optional<WebAddress> WebAddress::Parse(const std::string& text)
{
    std::unique_ptr<CURLU, void (*)(CURLU*)> parser(curl_url(), curl_url_cleanup);
    // The flag admits schemes that libcurl can't transfer itself, which may include wss.
    if (curl_url_set(parser.get(), CURLUPART_URL, text.c_str(), CURLU_NON_SUPPORT_SCHEME) != CURLUE_OK)
        return std::nullopt;

    // libcurl allocates each part, so it is copied and then freed. A part that the address lacks,
    // such as the port, leaves the pointer null and becomes an empty string.
    auto part = [&](CURLUPart which)
    {
        char* value = nullptr;
        curl_url_get(parser.get(), which, &value, 0);
        std::string result = value ? value : "";
        curl_free(value);
        return result;
    };
    WebAddress address{part(CURLUPART_SCHEME), part(CURLUPART_HOST), part(CURLUPART_PORT), part(CURLUPART_PATH)};
    if (address.host.empty())
        return std::nullopt;
    // "[::1]" has 5 characters, of which the middle 3 are kept: "::1". Whoever needs the brackets
    // has to put them back.
    if (address.host.front() == '[') // an IPv6 address
        address.host = address.host.substr(1, address.host.size() - 2);
    if (address.port.empty())
        address.port = address.scheme == "http" || address.scheme == "ws" ? "80" : "443";
    if (std::string query = part(CURLUPART_QUERY); !query.empty())
        address.path += "?" + query;
    return address;
}

std::string UrlEncode(std::string_view text)
{
    if (text.empty()) // which the library takes for "measure it yourself"
        return {};
    char* encoded = curl_easy_escape(nullptr, text.data(), int(text.size()));
    std::string result = encoded ? encoded : "";
    curl_free(encoded);
    return result;
}

} // namespace engine
