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

// Writes down what passes through it, in place of what an earlier connection has left there.
class RecordingConnection : public WSIOController
{
public:
    std::shared_ptr<SessionRecording> recording;

    void OnStart() override;
    void OnFrame() override;
    void OutputBytes(std::vector<uint8_t> bytes) override;

protected:
    void Receive(std::span<const uint8_t> message) override;
};

// Plays a recording in place of a server, as fast as it was. Who gives each frame the time that it had gets the same
// world after every commit.
class ReplayConnection : public WSIOController
{
public:
    std::shared_ptr<SessionRecording> recording;

    void OnFrame() override;
    void OutputBytes(std::vector<uint8_t>) override {} // it is in the recording

private:
    void Play(const SessionRecording::Frame& frame);
    void RepeatWalks(const SessionRecording::Frame& frame);

    size_t next = 0;
    double passed = 0; // seconds since the last played frame
};
