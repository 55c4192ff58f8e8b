/*
 * Decides what a ping is sent to. Text that parses as a numeric address goes straight to the ping,
 * and a plausible host name is looked up first. Any other text ends the routine before a lookup
 * starts.
 */
#include "client/wings/network/NetworkUtils.h"

#include "engine/base/Text.h"

#include <arpa/inet.h>

static bool IsNumeric(const std::string& address)
{
    // The IPv6 type is large enough for either parse, which writes 4 bytes for AF_INET and 16 for
    // AF_INET6.
    in6_addr numbers;
    return inet_pton(AF_INET, address.c_str(), &numbers) == 1 || inet_pton(AF_INET6, address.c_str(), &numbers) == 1;
}

static bool IsName(std::string_view address)
{
    return std::ranges::all_of(engine::Split(address, '.'),
        [](std::string_view label)
        {
            return !label.empty() && label.size() < 64 &&
                   std::ranges::all_of(label, [](unsigned char c) { return std::isalnum(c) || c == '-' || c == '_'; });
        });
}

engine::RoutineOf<NetworkUtils::PingResult> NetworkUtils::Ping(std::string address)
{
    if (!IsNumeric(address))
    {
        if (!IsName(address))
            co_return PingResult{PingError::NoHost, {}};
        engine::NameLookup::Addresses found = co_await engine::NameLookup::Start(address);
        if (found.empty())
            co_return PingResult{PingError::NotFound, {}};
        address = found.front();
    }
    co_return PingResult{PingError::None, co_await engine::Ping::Start(address)};
}
