#pragma once

#include "engine/net/Inbox.h"

namespace engine
{

// A plain TCP connection that carries whole messages, each behind its length in four bytes, the highest first. It is
// used like a WebSocketClient, and no call here waits for the network either.
class FrameClient : public Inbox
{
public:
    FrameClient(const std::string& host, int port, size_t messageLimit = 16 << 20);
    ~FrameClient() { Close(); }
    FrameClient(const FrameClient&) = delete;

    void Send(Message message); // leaves in order; dropped when closed
    void Close();               // what still waits to leave, or to be taken, is dropped

private:
    class Connection;
    std::shared_ptr<Connection> connection; // none once closed
};

} // namespace engine
