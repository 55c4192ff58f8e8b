#pragma once

#include "practice/PracticeServer.h"
#include "practice/head/HeadServer.h"

// A head server and a game server in this process, so that the whole game can be played without any other.
class PracticeServers
{
public:
    explicit PracticeServers(const std::string& wishes); // of everybody who joins; see practice/README.md

    // Players sign in there from now on.
    static void UseHead(const std::string& address);

    // Goes past the lobby into a life of this player, who is known by his login. False when there is none.
    bool EnterLife(const std::string& login);

    practice::HeadServer head;

private:
    practice::PracticeServer island;
};
