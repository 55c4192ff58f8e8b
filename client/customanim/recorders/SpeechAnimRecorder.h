#pragma once

#include "client/customanim/data/SpeechAnimData.h"
#include "client/customanim/recorders/BaseAnimRecorder.h"

// What the character says.
class SpeechAnimRecorder : public BaseAnimRecorder<SpeechAnimData>
{
public:
    // Answers the first time after it.
    float TakeSnapshot(
        float time, float duration, const std::string& text, const engine::Color& color, uint8_t sizeLevel)
    {
        SpeechAnimData span = NewSpan(time, duration);
        span.text = text;
        span.color = ByteColor(color);
        span.sizeLevel = sizeLevel;
        int end = span.end();
        Insert(std::move(span));
        return DiscreteTimeSpan{.timeDiv = SpeechAnimData::recordedTimeDiv}.ToFloatTime(end + 1);
    }
    // What is said, or was said last; none before the first. `hit` tells whether it is being said.
    const SpeechAnimData* Playback(float time, bool& hit) const
    {
        const SpeechAnimData* span = FindCurrent(time);
        hit = span;
        return span ? span : FindPrevious(time);
    }
};
