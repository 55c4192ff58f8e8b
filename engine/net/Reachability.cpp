/*
 * Reduces the system's list of network interfaces to one answer, in which a running interface that
 * is no modem outranks a modem.
 */
#include "engine/net/Reachability.h"

#include <ifaddrs.h>
#include <net/if.h>

namespace engine
{

Reachability NetworkReachability()
{
    ifaddrs* interfaces = nullptr;
    if (getifaddrs(&interfaces) != 0)
        return Reachability::None;
    auto result = Reachability::None;
    for (ifaddrs* each = interfaces; each; each = each->ifa_next)
    {
        bool carries =
            each->ifa_addr && (each->ifa_addr->sa_family == AF_INET || each->ifa_addr->sa_family == AF_INET6);
        if (!carries || !(each->ifa_flags & IFF_RUNNING) || (each->ifa_flags & IFF_LOOPBACK))
            continue;
        bool modem = std::string_view(each->ifa_name).starts_with("ww"); // how this system names them
        // The order of the list doesn't matter: LocalNetwork overwrites CarrierNetwork, while a
        // modem replaces None alone. With a modem and a cable both running the result is
        // LocalNetwork either way.
        if (!modem)
            result = Reachability::LocalNetwork;
        else if (result == Reachability::None)
            result = Reachability::CarrierNetwork;
    }
    freeifaddrs(interfaces);
    return result;
}

} // namespace engine
