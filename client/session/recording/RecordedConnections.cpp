#include "client/session/recording/RecordedConnections.h"

#include "client/session/CommandHandler.h"
#include "engine/base/Guarded.h"
#include "schema/BitPacker.h"
#include "schema/Message.h"
#include "schema/Messages.h"

// --- Writing down

void RecordingConnection::OnStart()
{
    recording->frames.clear();
    WSIOController::OnStart();
}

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

// On another machine frames are longer or shorter: all whose time has come are played.
void ReplayConnection::OnFrame()
{
    const auto& frames = recording->frames;
    for (passed += clock().unscaledDelta(); next < frames.size() && passed >= frames[next].seconds;)
    {
        passed -= frames[next].seconds;
        if (next > 0)
            RepeatWalks(frames[next - 1]);
        Play(frames[next++]);
        if (next == frames.size())
            engine::Log::Information("The recording ends here");
    }
}

void ReplayConnection::Play(const SessionRecording::Frame& frame)
{
    for (const auto& message : frame.received)
        engine::Guarded("a recorded message", [&] { Receive(message); });
    for (const auto& command : frame.sent) // the join is what follows on the connection
        if (auto message = schema::OpenClientMessage(command); message && message->msg_as_Join())
            Accept();
}

// Players give their commands between the news of two frames. Only a walk changes the world before the server answers.
void ReplayConnection::RepeatWalks(const SessionRecording::Frame& frame)
{
    for (const auto& command : frame.sent)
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
