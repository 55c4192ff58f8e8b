#pragma once

#include "engine/net/Authorities.h"

namespace engine
{

// One connection to a server: whole binary messages over a secure WebSocket. All network work happens on a thread
// of its own; no call here ever waits for it. The server's certificate chain and host name are always checked.
//     WebSocketClient socket({.extraAuthorities = "test-ca.pem"});
//     socket.Connect("wss://play.example.org:443/");
//     each frame: look at state(), Take() what has arrived, Send().
class WebSocketClient
{
public:
    using Message = std::vector<uint8_t>; // starts at an address divisible by 8

    struct Settings
    {
        std::string extraAuthorities = engine::extraAuthorities;
        size_t messageLimit = 16 << 20;
        std::chrono::milliseconds connectTimeout{5000}; // from the name look-up to the finished handshakes
        std::chrono::milliseconds closeTimeout{1000};   // for what is still to leave, and the server's goodbye

        // Sees each message at its arrival, on the network thread; true keeps it from Take(). An exception
        // ends the connection.
        std::function<bool(std::span<const uint8_t>)> onArrival;
    };

    enum class State
    {
        Idle,
        Connecting,
        Open,
        Closed
    };

    // What ended the connection. Only the first failure is kept.
    struct Failure
    {
        int code = 0; // the system's; 0: there was nothing to connect to
        std::string text;
    };

    explicit WebSocketClient(Settings settings);
    ~WebSocketClient() { Close(); }
    WebSocketClient(const WebSocketClient&) = delete;

    void Connect(const std::string& address); // once
    void Send(Message message);               // leaves in order; dropped when closed
    // Says goodbye in the background, after all that was sent. Messages still waiting to be taken are dropped.
    void Close();

    State state() const;
    bool everOpen() const; // a closed one may still have messages to take
    // Look at it before Take(): then all that came before the failure has been taken when it is dealt with.
    std::optional<Failure> failure() const;
    std::vector<Message> Take(); // all that has arrived, oldest first

private:
    class Connection;
    std::shared_ptr<Connection> connection;
};

} // namespace engine
