#pragma once

#include "engine/scene/Fields.h"

// A stretch of a track's time line, in whole ticks. It covers both its first and its last tick.
class DiscreteTimeSpan
{
public:
    static constexpr int16_t recordedTimeDiv = 60; // of all that is recorded

    int16_t timeDiv = 1; // ticks a second
    int16_t length = -1; // none yet
    int16_t timeOffset = 0;

    void Describe(engine::Fields& fields)
    {
        fields("d", timeDiv);
        fields("l", length);
        fields("o", timeOffset);
    }

    int16_t ToIntTime(float seconds) const { return ToIntTime(seconds, timeDiv); }
    static int16_t ToIntTime(float seconds, int timeDiv)
    {
        constexpr double rounding = 1. / 256; // a time made from a tick gives that tick again
        double ticks = std::floor(double(timeDiv) * double(seconds) + rounding);
        return std::abs(ticks) < 1e15 ? int16_t(int64_t(ticks)) : int16_t(0);
    }
    float ToFloatTime(int ticks) const { return float(double(ticks) / timeDiv); }

    int end() const { return timeOffset + length; }
    float fLength() const { return ToFloatTime(length); }
    float fTimeOffset() const { return ToFloatTime(timeOffset); }
};
