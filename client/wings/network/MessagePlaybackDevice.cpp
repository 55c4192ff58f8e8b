/*
 * Hands recorded messages to a callback when their time comes by the game clock. Loading fills a
 * queue, PlaybackStart sets its zero point, and OnFrame empties it from the front. A pause record
 * blocks the queue until ResumePause takes it away.
 */
#include "client/wings/network/MessagePlaybackDevice.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/store/Json.h"

void MessagePlaybackDevice::Record::Describe(engine::Fields& fields) { fields(NAMED(time, bytes, action)); }

struct Recording
{
    std::vector<MessagePlaybackDevice::Record> recs;
    void Describe(engine::Fields& fields) { fields(NAMED(recs)); }
};

bool MessagePlaybackDevice::LoadJsonRecording(const std::string& json)
{
    auto recording = engine::FromJson<Recording>(json);
    if (!recording)
    {
        engine::Log::Error("Fail to load json recording");
        return false;
    }
    notPlayed.assign(recording->recs.begin(), recording->recs.end());
    paused = false;
    return true;
}

void MessagePlaybackDevice::PlaybackStart()
{
    playing = true;
    timeOffset = clock().time();
}

void MessagePlaybackDevice::OnFrame()
{
    // A loop, so that a long frame catches up: at 1.0 seconds, records of 0.2 and 0.9 both go out,
    // in order.
    while (playing && !notPlayed.empty() && notPlayed.front().time <= clock().time() - timeOffset)
    {
        // The pause stays in front and is met again every frame; Pause reports it just once.
        if (notPlayed.front().action == Record::pause)
            return Pause();
        // Taken off the queue before the callback runs, so the callback may load another
        // recording.
        Record record = std::move(notPlayed.front());
        notPlayed.pop_front();
        if (playbackCB)
            playbackCB(engine::ValidUtf8(std::string(record.bytes.begin(), record.bytes.end())),
                {record.bytes.begin(), record.bytes.end()});
    }
}

void MessagePlaybackDevice::Pause()
{
    if (std::exchange(paused, true))
        return;
    if (pauseCB)
        pauseCB();
}

void MessagePlaybackDevice::ResumePause()
{
    if (!std::exchange(paused, false))
        return;
    notPlayed.pop_front(); // the pause itself
    // Makes the next record due at once: at game time 50 and record time 12.5 the offset becomes
    // 37.5.
    if (!notPlayed.empty())
        timeOffset = clock().time() - notPlayed.front().time;
}
