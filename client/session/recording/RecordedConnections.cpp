#include "client/session/recording/RecordedConnections.h"

#include "client/session/CommandHandler.h"
#include "engine/scene/Runtime.h"
#include "schema/BitPacker.h"
#include "schema/Message.h"
#include "schema/Messages.h"

// --- Writing down

void RecordingConnection::OnFrame()
{
    recording->frames.push_back({.seconds = clock().unscaledDelta()});
    WSIOController::OnFrame();
}

void RecordingConnection::Receive(std::span<const uint8_t> message)
{
    recording->frames.back().received.emplace_back(message.begin(), message.end());
    WSIOController::Receive(message);
}

void RecordingConnection::OutputBytes(std::vector<uint8_t> bytes)
{
    recording->frames.back().sent.push_back(bytes);
    WSIOController::OutputBytes(std::move(bytes));
}

// --- Playing again

void ReplayConnection::OnStart() { Listen(engine::Runtime::Current().input, &ReplayConnection::RepeatCommands); }

void ReplayConnection::OnFrame()
{
    if (next >= recording->frames.size())
        return;
    const SessionRecording::Frame& frame = recording->frames[next++];
    for (const auto& message : frame.received)
        Receive(message);
    for (const auto& command : frame.sent) // the join is what follows on the connection
        if (auto message = schema::OpenClientMessage(command); message && message->msg_as_Join())
            Accept();
}

// Players give their commands where a frame begins. Only a walk changes the world before the server answers.
void ReplayConnection::RepeatCommands()
{
    if (next == 0)
        return;
    for (const auto& command : recording->frames[next - 1].sent)
    {
        auto message = schema::OpenClientMessage(command);
        auto* walk = message ? message->msg_as_FollowPath() : nullptr;
        if (!walk || !walk->path() || !walk->path()->start() || !walk->path()->deltas())
            continue;
        const zell::Path& path = *walk->path();
        auto tiles = schema::BitPacker::UnpackPathDeltas({path.start()->x(), path.start()->y()}, path.size(),
            std::span(path.deltas()->data(), path.deltas()->size()));
        if (tiles && tiles->size() > 1)
            Get<Protocol::Command::CommandHandler>()->PlayerMove(*tiles);
    }
}
