#pragma once

#include "client/session/GameController.h"
#include "engine/scene/Singleton.h"

// Stands in for the game server with a packaged recording of what one has said. All of it comes in the first frame that
// has somebody to hear it: one sees the world as it was in the end.
//     ReplayManager::Current().PlaybackMsg("life.messages");      GameController::Enter("replay", "replay", "");
class ReplayManager : public engine::Singleton<ReplayManager>, public virtual IRemoteIOHandle
{
public:
    enum class Mode
    {
        inactive,
        record,
        playback
    };
    Mode mode() const { return ownMode; }
    // From now on sessions connect to the recording. Throws when its end is missing; what was read before is played.
    void PlaybackMsg(std::string_view path);
    bool HasOwnCharacter() const; // else there would be nothing to see
    void Inactivate();            // they connect to servers again

    void OnFrame() override;
    void OnDestroy() override;

    void SetRecvServerMsgCB(RecvServerMsgCB inputCB) override { recvServerMsgCB = std::move(inputCB); }
    void SetCloseCB(CloseCB) override {}
    void OutputBytes(std::vector<uint8_t>) override {} // nobody is there
    void CloseConnection() override {}
    void StartKeepAlive() override {}
    int avgRttMs() const override { return 0; }
    int latestRttMs() const override { return 0; }

private:
    Mode ownMode = Mode::inactive;
    std::vector<std::string> recorded; // still to be played
    RecvServerMsgCB recvServerMsgCB;
    GameController::Connect connect; // of before
};
