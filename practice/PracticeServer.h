#pragma once

#include "practice/Listener.h"
#include "practice/Settings.h"

#include <thread>

namespace practice
{

class Host;

// A game server with a small living island, to play on and to test against. It runs on a thread of its own from its
// construction to its end.
//     PracticeServer server({.content = "build/release/content"});
//     engine::extraAuthorities = server.authority();
//     ... connect to server.address(), with any text as the token
class PracticeServer
{
public:
    explicit PracticeServer(Settings settings);
    ~PracticeServer();
    PracticeServer(const PracticeServer&) = delete;

    std::string address() const; // "localhost:" and the port
    std::string authority() const { return certificate.authority; }

    void Behave(Mischief mischief); // towards everybody, from now on

private:
    Certificate certificate;
    Listener listener;
    std::unique_ptr<Host> host;
    std::thread thread;
};

} // namespace practice
