#pragma once

#include "engine/base/Standard.h"

// Everything that went into a session, frame by frame: the time that passed, what the server said, and what the player
// told the server. Played again on the same program, it gives the same world after every commit.
//     GameController::connect = Recorded<RecordingConnection>(recording);      ... play ...      recording->Save(file);
class SessionRecording
{
public:
    using Bytes = std::vector<uint8_t>;
    struct Frame
    {
        double seconds = 0;
        std::vector<Bytes> received, sent;
    };

    std::vector<Frame> frames; // from the one in which the connection was there

    bool Save(const std::filesystem::path& file) const;
    bool SaveMessages(const std::filesystem::path& file) const; // of the server alone, for ReplayManager
    static std::optional<SessionRecording> Load(const std::filesystem::path& file); // none when it is damaged
};
