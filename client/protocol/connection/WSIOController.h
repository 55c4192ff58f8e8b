#pragma once

#include "client/protocol/connection/IRemoteIOHandle.h"
#include "client/protocol/connection/KeepAliveState.h"
#include "engine/net/WebSocketClient.h"
#include "engine/scene/Component.h"

// The connection to the game server of one session, over a secure WebSocket. It opens when the component starts, hands
// over what has arrived each frame, and closes with the scene.
class WSIOController : public engine::Component, public virtual IRemoteIOHandle
{
public:
    // Called once, with the connection or what went wrong.
    using AcceptCB = std::function<void(bool accepted, const std::optional<ConnectionFailure>&, IRemoteIOHandle&)>;
    void InitClient(AcceptCB acceptCB, std::string serverAddr); // "host:port"

    void OnStart() override;
    void OnFrame() override;
    void OnDestroy() override { CloseConnection(); }

    void SetRecvServerMsgCB(RecvServerMsgCB inputCB) override { recvServerMsgCB = std::move(inputCB); }
    void SetCloseCB(CloseCB closeCB) override { this->closeCB = std::move(closeCB); }
    void OutputBytes(std::vector<uint8_t> bytes) override;
    void CloseConnection() override { Close({}); }
    void StartKeepAlive() override;
    int avgRttMs() const override { return avgRtt; }
    int latestRttMs() const override { return latestRtt; }

    // What the server says with these bytes; none, with a logged line, when that is nothing.
    static std::shared_ptr<const zell::ServerMsg> Open(std::span<const uint8_t> bytes);

protected:
    virtual void Receive(std::span<const uint8_t> message);
    void Accept();

private:
    void WaitForConnection();
    void RefreshRoundTrip();
    void Close(const std::optional<ConnectionFailure>& failure);

    std::string serverAddr;
    AcceptCB acceptCB;
    RecvServerMsgCB recvServerMsgCB;
    CloseCB closeCB;
    std::unique_ptr<engine::WebSocketClient> socket;                                // none once closed
    std::shared_ptr<KeepAliveState> keepAlive = std::make_shared<KeepAliveState>(); // shared with the network thread
    bool accepted = false;
    int avgRtt = unknownRtt;
    int latestRtt = unknownRtt;
};
