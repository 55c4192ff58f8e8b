#pragma once

#include "engine/base/Standard.h"

namespace engine
{

// The parts of a web address ("wss://host:443/path?query").
struct WebAddress
{
    std::string scheme;
    std::string host;
    std::string port; // the scheme's own when the text names none
    std::string path; // with the query; at least "/"

    // None for anything that is no whole address.
    static std::optional<WebAddress> Parse(const std::string& text);
};

// The text as it may stand inside a web address, every special character as %XX of its UTF-8 bytes.
std::string UrlEncode(std::string_view text);

} // namespace engine
