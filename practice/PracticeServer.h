#pragma once

#include "practice/Accounts.h"
#include "practice/Listener.h"

#include <thread>

namespace practice
{

// A game server with a small living island, to play on and to test against. It runs on a thread of its own from its
// construction to its end.
//     PracticeServer server({.content = "build/release/content"});
//     engine::extraAuthorities = server.authority();
//     ... connect to server.address(), with any text as the token
class PracticeServer
{
public:
    struct Settings
    {
        std::filesystem::path content; // holds the packaged definitions
        std::filesystem::path folder;  // keeps the certificate; empty: it is made anew each time
        int port = 0;                  // 0: any free one
        double secondsAYear = 12;      // a life takes about ten minutes
        double secondsAMeal = 15;      // until a point of food is gone
        std::string wishes = "";       // of everybody who joins; see the README
        Accounts* accounts = nullptr;  // of a head server; without, anybody can come with any token
    };

    explicit PracticeServer(Settings settings);
    ~PracticeServer();
    PracticeServer(const PracticeServer&) = delete;

    std::string address() const; // "localhost:" and the port
    std::string authority() const { return certificate.authority; }

    void Behave(Mischief mischief); // towards everybody, from now on

private:
    class Host;

    Certificate certificate;
    std::unique_ptr<Host> host;
    std::thread thread;
};

} // namespace practice
