#pragma once

#include "client/protocol/connection/IRemoteIOHandle.h"
#include "engine/net/FrameClient.h"
#include "engine/scene/Component.h"

// A connection over plain TCP, each message behind its length, for servers that speak neither WebSocket nor the game's
// own messages: whoever uses it gets bytes, and the same bytes as text.
class RemoteIOController : public engine::Component, public virtual IRemoteIOHandle
{
public:
    using AcceptCB = std::function<void(bool accepted, const std::optional<ConnectionFailure>&, IRemoteIOHandle&)>;
    using InputCB = std::function<void(IRemoteIOHandle&, const std::string& text, const std::vector<uint8_t>& bytes)>;

    static bool HasEndFlag(std::string_view content) { return content.ends_with('#'); }

    void InitClient(AcceptCB acceptCB, const std::string& address, int port);
    void ClientReconnect(); // to the same address, once it is closed or to be closed

    void SetInputCB(InputCB inputCB) { this->inputCB = std::move(inputCB); }
    void SetRecvServerMsgCB(RecvServerMsgCB) override { throw std::logic_error("It carries no messages of the game"); }
    void SetCloseCB(CloseCB closeCB) override { this->closeCB = std::move(closeCB); }
    void OutputBytes(std::vector<uint8_t> bytes) override;
    void OutputString(const std::string& text) { OutputBytes({text.begin(), text.end()}); }
    void CloseConnection() override { closing = true; } // with the next frame
    void StartKeepAlive() override {}                   // this kind of connection measures nothing
    int avgRttMs() const override { return unknownRtt; }
    int latestRttMs() const override { return unknownRtt; }

    void OnFrame() override;

private:
    engine::Routine ConnectAgain();
    void Close(const std::optional<ConnectionFailure>& failure);

    std::string address;
    int port = 0;
    AcceptCB acceptCB;
    InputCB inputCB;
    CloseCB closeCB;
    std::unique_ptr<engine::FrameClient> socket; // none once closed
    bool accepted = false, closing = false;
};
