#pragma once

#include "client/session/GameController.h"
#include "practice/Listener.h"
#include "practice/Settings.h"

// What the server has said to one guest and nobody has read yet.
struct MemoryLink : practice::Link
{
    MemoryLink() { path = "/"; }
    void Send(schema::Bytes message) override { messages.push_back(std::move(message)); }
    void Close() override { closing = true; }

    std::vector<schema::Bytes> messages;
    bool closing = false;
};

// The practice island without a network. While it lives, every session leads there, through memory, and its time is
// that of the client who plays on it: what happens there doesn't depend on how busy the machine is.
class MemoryServer
{
public:
    explicit MemoryServer(const practice::Settings& settings);
    ~MemoryServer();
    MemoryServer(const MemoryServer&) = delete;
    static constexpr const char* address = "memory";

    // Somebody else comes, who only listens.
    std::shared_ptr<MemoryLink> Join(const std::string& token, const std::string& joinToken);
    void Say(schema::Bytes message); // to the client, what an honest server would not
    void Behave(practice::Mischief); // as far as it takes no network: it can refuse guests, and stall

    struct Island;

private:
    std::shared_ptr<Island> island;
    std::shared_ptr<MemoryLink> client; // the last one
    GameController::Connect before = GameController::connect;
};
