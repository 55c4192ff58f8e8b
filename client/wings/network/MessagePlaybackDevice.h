#pragma once

#include "engine/scene/Component.h"

// Plays a recording of messages with the time that lay between them. Pauses in it hold everything until ResumePause().
class MessagePlaybackDevice : public engine::Component
{
public:
    struct Record
    {
        static constexpr const char* pause = "RECORD_PAUSE";

        float time = 0; // since the recording began
        std::vector<int> bytes;
        std::string action;
        void Describe(engine::Fields& fields);
    };
    using PlaybackCB = std::function<void(const std::string& text, const std::vector<uint8_t>& bytes)>;

    bool LoadJsonRecording(const std::string& json); // {"recs": [{"time": 0.5, "bytes": [104, 105], "action": ""}]}
    void SetPlaybackCallback(PlaybackCB playbackCB) { this->playbackCB = std::move(playbackCB); }
    void SetOnPauseCallback(std::function<void()> pauseCB) { this->pauseCB = std::move(pauseCB); }
    void PlaybackStart();
    void ResumePause();
    const std::deque<Record>& records() const { return notPlayed; }

    void Describe(engine::Fields& fields) override
    {
        fields.Operation("ResumePause", &MessagePlaybackDevice::ResumePause);
    }
    void OnFrame() override;

private:
    void Pause();

    std::deque<Record> notPlayed; // oldest first
    double timeOffset = 0;        // the game time at which the recording began
    bool playing = false, paused = false;
    PlaybackCB playbackCB;
    std::function<void()> pauseCB;
};
