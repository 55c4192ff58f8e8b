#pragma once

#include "practice/Certificate.h"
#include "schema/Message.h"

namespace practice
{

// What a badly behaved server does to its guests. For tests, which try the client against it.
struct Mischief
{
    bool stall = false;                // keeps everything back
    std::chrono::milliseconds late{0}; // says everything later
    bool garbage = false;              // adds nonsense to every message
    std::optional<int> cutAfter;       // breaks off in the middle of the message after that many
    std::optional<int> refuse;         // turns everybody away, for this zell::servermsg::ERejectionReason
};

// One client's connection.
class Link
{
public:
    virtual ~Link() = default;
    virtual void Send(schema::Bytes message) = 0; // leaves in order
    virtual void Close() = 0;                     // once everything has left

    std::string path; // that it came for, such as "/3"
    std::function<void(const schema::Bytes&)> onMessage;
    std::function<void()> onClosed; // by whichever side
};

// Accepts clients over secure WebSockets. All calls back come on the one thread that runs Run.
class Listener
{
public:
    Listener(const Certificate& certificate, int port, std::function<void(std::shared_ptr<Link>)> onGuest);
    ~Listener();

    int port() const;
    void Run(std::chrono::milliseconds interval, std::function<void()> tick); // until Stop
    void Stop();                                                              // from any thread
    void Post(std::function<void()> work);                                    // runs it on that thread

    Mischief mischief; // that thread's

private:
    struct Network;
    std::unique_ptr<Network> network;
};

} // namespace practice
