#pragma once

namespace engine
{

enum class Reachability
{
    None,
    LocalNetwork,  // by cable or wireless
    CarrierNetwork // of a phone company
};

Reachability NetworkReachability(); // what this device is connected to right now

} // namespace engine
