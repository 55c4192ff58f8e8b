#pragma once

#include "client/app/PracticeServers.h"
#include "client/session/servers/GameServerManager.h"
#include "tests/client/lobby/Visitor.h"
#include "tests/play/Client.h"

// A player who comes to a life from the first picture, with the practice servers.
struct FrontTest : testing::Test, Visitor
{
    Client client;
    PracticeServers servers{""};

    bool Until(const std::function<bool()>& test) override { return client.Until(test); }
};
