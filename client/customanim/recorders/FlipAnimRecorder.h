#pragma once

#include "client/customanim/data/FlipAnimData.h"
#include "client/customanim/recorders/BaseAnimRecorder.h"

// Whether the character is drawn mirrored.
class FlipAnimRecorder : public BaseAnimRecorder<FlipAnimData>
{
public:
    float TakeSnapshot(float time, float duration, bool flipped) // answers the time one tick after its start
    {
        FlipAnimData span = NewSpan(time, duration);
        span.flipped = flipped;
        Insert(span);
        return span.ToFloatTime(span.timeOffset + 1);
    }
    // `hit` tells whether a span covers the time; else the one before it counts.
    bool PlaybackFlip(float time, bool otherwise, bool& hit) const
    {
        const FlipAnimData* span = FindCurrent(time);
        hit = span;
        if (!span)
            span = FindPrevious(time);
        return span ? span->flipped : otherwise;
    }
};
