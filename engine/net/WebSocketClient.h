#pragma once

#include "engine/net/Authorities.h"
#include "engine/net/Inbox.h"

namespace engine
{

// One connection to a server: whole binary messages over a secure WebSocket. All network work happens on a thread
// of its own; no call here ever waits for it. The server's certificate chain and host name are always checked.
//     WebSocketClient socket({.extraAuthorities = "test-ca.pem"});
//     socket.Connect("wss://play.example.org:443/");
//     each frame: look at failure(), Take() what has arrived, Send().
class WebSocketClient : public Inbox
{
public:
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

    explicit WebSocketClient(Settings settings);
    ~WebSocketClient() { Close(); }
    WebSocketClient(const WebSocketClient&) = delete;

    void Connect(const std::string& address); // once
    void Send(Message message);               // leaves in order; dropped when closed
    // Says goodbye in the background, after all that was sent. Messages still waiting to be taken are dropped.
    void Close();

private:
    class Connection;
    std::shared_ptr<Connection> connection;
};

} // namespace engine
