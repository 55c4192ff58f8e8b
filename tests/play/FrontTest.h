#pragma once

#include "client/session/servers/GameServerManager.h"
#include "tests/client/lobby/Visitor.h"
#include "tests/play/NearServers.h"

// A player who comes to a life from the first picture, with the practice servers.
struct FrontTest : testing::Test, Visitor
{
    NearServers servers;
    Client client;

    bool Until(const std::function<bool()>& test) override { return client.Until(test); }
};
