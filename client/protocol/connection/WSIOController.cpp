/*
 * Drives one connection from the main thread: OnStart opens the socket, and OnFrame waits until it
 * has opened, then hands over messages, reports a failure and keeps the pings going. InitClient
 * must come before OnStart, which reads the address stored there. The arrival handler shares only
 * keepAlive with the rest. A missing socket means not started or closed, and the methods that use
 * it per frame, for sending or for closing test for that.
 */
#include "client/protocol/connection/WSIOController.h"

#include "engine/base/Log.h"
#include "schema/Build.h"

using engine::Log;
using engine::WebSocketClient;
using Kind = zell::servermsg::Message;

// The server shortens what it says most often to one byte, the kind of the message.
static std::optional<Kind> ShortMessage(std::span<const uint8_t> message)
{
    // An empty message has no kind either and goes the way of the long ones; the byte may lie
    // beyond Kind::MAX, which Open checks.
    return message.size() == 1 ? std::optional(Kind(message[0])) : std::nullopt;
}

void WSIOController::InitClient(AcceptCB acceptCB, std::string serverAddr)
{
    this->acceptCB = std::move(acceptCB);
    this->serverAddr = std::move(serverAddr);
}

void WSIOController::OnStart()
{
    WebSocketClient::Settings settings;
    // The handler holds its own reference to keepAlive, so a late pong still finds it after this
    // component is gone.
    settings.onArrival = [keepAlive = keepAlive](std::span<const uint8_t> message)
    {
        bool pong = ShortMessage(message) == Kind::zell_KeepAlive;
        if (pong) // timed at its arrival, not when the next frame runs
            keepAlive->RecvKeepAlivePong();
        return pong;
    };
    socket = std::make_unique<WebSocketClient>(settings);
    socket->Connect("wss://" + serverAddr);
}

void WSIOController::OnFrame()
{
    if (!socket)
        return;
    if (!accepted)
        return WaitForConnection();

    // Asked first: whatever came before a failure is still handed over.
    std::optional<ConnectionFailure> failure = socket->failure();
    for (const WebSocketClient::Message& message : socket->Take())
        try
        {
            Receive(message);
        }
        catch (const std::exception& e)
        {
            Log::Error("A message of the server was not dealt with: {}", e.what());
        }
    // A message handler may have closed the connection already; Close then returns without calling
    // closeCB again.
    if (failure)
    {
        Log::Information("exception caught in receiving: {}", failure->text);
        Close(failure);
    }
    RefreshRoundTrip();
}

void WSIOController::WaitForConnection()
{
    // Frames can be long while a scene loads: the server may have said why it refuses the player, and gone.
    std::optional<ConnectionFailure> failure = socket->failure();
    // Tested after failure was read: in the other order, a connection that opened and broke in
    // between would pass for one that never opened.
    if (socket->everOpen())
        return Accept();
    if (!failure)
        return;
    Log::Information("No connection to {}: {}", serverAddr, failure->text);
    socket.reset();
    acceptCB(false, failure, *this);
}

void WSIOController::Accept()
{
    // Set before the callback, because StartKeepAlive does nothing until then.
    accepted = true;
    acceptCB(true, {}, *this);
}

void WSIOController::Receive(std::span<const uint8_t> bytes)
{
    if (auto message = Open(bytes); message && recvServerMsgCB)
        recvServerMsgCB(*this, message);
}

std::shared_ptr<const zell::ServerMsg> WSIOController::Open(std::span<const uint8_t> bytes)
{
    std::optional<Kind> kind = ShortMessage(bytes);
    if (!kind)
    {
        auto message = schema::OpenServerMessage(bytes);
        if (!message)
            Log::Error("The server has sent {} bytes that are no message", bytes.size());
        return message;
    }
    if (*kind == Kind::Commit)
        return schema::EmptyCommit();
    if (*kind <= Kind::MAX)
        Log::Error("single byte message of type {} is not handled", zell::servermsg::EnumNameMessage(*kind));
    else
        Log::Error("single byte message of value {} is not recognized as a message type", int(*kind));
    return nullptr;
}

void WSIOController::RefreshRoundTrip()
{
    int before = latestRtt;
    keepAlive->SendKeepAlivePing(*this, avgRtt, latestRtt);
    if (latestRtt != before)
        onLatestRttMsChanged(latestRtt);
}

void WSIOController::OutputBytes(std::vector<uint8_t> bytes)
{
    if (socket)
        socket->Send(std::move(bytes));
}

void WSIOController::StartKeepAlive()
{
    if (accepted && !keepAlive->started())
        keepAlive->SendKeepAlivePing(*this);
}

void WSIOController::Close(const std::optional<ConnectionFailure>& failure)
{
    if (!socket)
        return;
    // Dropped before closeCB runs, so a callback that closes again ends at the check above.
    socket.reset(); // says goodbye in the background
    if (closeCB)
        closeCB(*this, failure);
}
