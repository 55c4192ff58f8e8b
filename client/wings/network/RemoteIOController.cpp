/*
 * Polls a socket once a frame and turns its state into callbacks: acceptance or refusal first,
 * then messages, then the end. InitClient has to come first, since it stores what a later
 * reconnect uses again. A request to close only sets a flag, which the next OnFrame carries out.
 */
#include "client/wings/network/RemoteIOController.h"

#include "engine/base/Guarded.h"
#include "engine/base/Text.h"

void RemoteIOController::InitClient(AcceptCB acceptCB, const std::string& address, int port)
{
    this->acceptCB = std::move(acceptCB);
    this->address = address;
    this->port = port;
    accepted = closing = false;
    socket = std::make_unique<engine::FrameClient>(address, port);
}

void RemoteIOController::ClientReconnect()
{
    if (acceptCB && (!socket || closing))
        Start(ConnectAgain());
}

engine::Routine RemoteIOController::ConnectAgain()
{
    co_await engine::NextFrame(); // until then the old connection has closed
    InitClient(acceptCB, address, port);
}

void RemoteIOController::OutputBytes(std::vector<uint8_t> bytes)
{
    if (socket && !closing)
        socket->Send(std::move(bytes));
}

void RemoteIOController::OnFrame()
{
    if (!socket)
        return;
    // A requested close reaches closeCB without a failure, and messages not yet taken are dropped
    // with the socket.
    if (closing)
        return Close({});

    // Asked first: whatever came before a failure is still handed over.
    std::optional<ConnectionFailure> failure = socket->failure();
    if (!accepted && socket->everOpen())
    {
        accepted = true;
        acceptCB(true, {}, *this);
    }
    if (!accepted && failure)
    {
        // The socket goes before the callback runs, so a ClientReconnect made inside it finds none
        // and may start.
        socket.reset();
        return acceptCB(false, failure, *this);
    }
    for (auto& message : socket->Take())
        if (inputCB)
            engine::Guarded("A message",
                [&] { inputCB(*this, engine::ValidUtf8(std::string(message.begin(), message.end())), message); });
    if (failure)
        Close(failure);
}

void RemoteIOController::Close(const std::optional<ConnectionFailure>& failure)
{
    socket.reset();
    if (closeCB)
        closeCB(*this, failure);
}
