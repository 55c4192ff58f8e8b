#pragma once

#include "engine/event/Event.h"
#include "engine/net/Inbox.h"

namespace zell
{
struct ServerMsg;
}

// What ended a connection: the network's error code and a text for people.
using ConnectionFailure = engine::Inbox::Failure;

// The connection to a game server, as the session and the commands use it.
struct IRemoteIOHandle
{
    // Not measured yet, for both round-trip times.
    static constexpr int unknownRtt = std::numeric_limits<int>::max();

    // The pointer keeps the message's bytes alive.
    using RecvServerMsgCB = std::function<void(IRemoteIOHandle&, const std::shared_ptr<const zell::ServerMsg>&)>;
    // Without a failure the client itself has closed the connection.
    using CloseCB = std::function<void(IRemoteIOHandle&, const std::optional<ConnectionFailure>&)>;

    virtual ~IRemoteIOHandle() = default;

    virtual void SetRecvServerMsgCB(RecvServerMsgCB inputCB) = 0;
    virtual void SetCloseCB(CloseCB closeCB) = 0;             // called once, inside the call that closes
    virtual void OutputBytes(std::vector<uint8_t> bytes) = 0; // one finished message; dropped when closed
    virtual void CloseConnection() = 0;
    virtual void StartKeepAlive() = 0; // begins to measure round-trip times

    virtual int avgRttMs() const = 0;
    virtual int latestRttMs() const = 0;
    engine::Event<int> onLatestRttMsChanged;
};
