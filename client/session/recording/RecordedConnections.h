#pragma once

#include "client/protocol/connection/WSIOController.h"
#include "client/session/recording/SessionRecording.h"

// A connection that writes down what passes through it:
//     GameController::connect = RecordingConnection::To(recording);
class RecordingConnection : public WSIOController
{
public:
    using Recording = std::shared_ptr<SessionRecording>;
    static std::function<void(engine::SceneObject&, const std::string&, AcceptCB)> To(Recording recording);

    void OnFrame() override;
    void OutputBytes(std::vector<uint8_t> bytes) override;

protected:
    void Receive(std::span<const uint8_t> message) override;

private:
    Recording recording;
};

// Plays a recording in place of a server. Whoever turns the clock gives each frame the time that it had.
class ReplayConnection : public WSIOController
{
public:
    using Recording = RecordingConnection::Recording;
    static std::function<void(engine::SceneObject&, const std::string&, AcceptCB)> From(Recording recording);

    void OnStart() override;
    void OnFrame() override;
    void OutputBytes(std::vector<uint8_t>) override {} // it is in the recording

private:
    void RepeatCommands();

    Recording recording;
    size_t next = 0;
};
