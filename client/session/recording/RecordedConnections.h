#pragma once

#include "client/protocol/connection/WSIOController.h"
#include "client/session/recording/SessionRecording.h"

// Opens connections of one of the two kinds below, in place of the normal ones:
//     GameController::connect = Recorded<RecordingConnection>(recording);
template <typename Connection>
auto Recorded(std::shared_ptr<SessionRecording> recording)
{
    return [recording](engine::SceneObject& carrier, const std::string& address, WSIOController::AcceptCB accepted)
    {
        auto& connection = carrier.Add<Connection>();
        connection.recording = recording;
        connection.InitClient(std::move(accepted), address);
    };
}

// Writes down what passes through it.
class RecordingConnection : public WSIOController
{
public:
    std::shared_ptr<SessionRecording> recording;

    void OnFrame() override;
    void OutputBytes(std::vector<uint8_t> bytes) override;

protected:
    void Receive(std::span<const uint8_t> message) override;
};

// Plays a recording in place of a server. Whoever turns the clock gives each frame the time that it had.
class ReplayConnection : public WSIOController
{
public:
    std::shared_ptr<SessionRecording> recording;

    void OnStart() override;
    void OnFrame() override;
    void OutputBytes(std::vector<uint8_t>) override {} // it is in the recording

private:
    void RepeatCommands();

    size_t next = 0;
};
