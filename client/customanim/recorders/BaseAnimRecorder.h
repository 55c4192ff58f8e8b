#pragma once

#include "client/customanim/data/DiscreteTimeSpan.h"

// Everything recorded of one quantity on one time line: spans in order of their starts. Times are in seconds.
template <typename Span>
class BaseAnimRecorder
{
public:
    const std::vector<Span>& recordings() const { return spans; }
    void ResetData(std::vector<Span> recordings)
    {
        spans = std::move(recordings);
        std::ranges::stable_sort(spans, {}, &Span::timeOffset);
    }
    void DeleteDataChunkAt(int index)
    {
        if (Has(index))
            spans.erase(spans.begin() + index);
    }

    float globalStartTime() const
    {
        return spans.empty() ? std::numeric_limits<float>::infinity() : spans.front().fTimeOffset();
    }
    float globalEndTime() const { return spans.empty() ? 0 : spans.back().ToFloatTime(spans.back().end()); }

    // The span that covers the time.
    const Span* FindCurrent(float time) const
    {
        for (const Span& span : spans)
        {
            int tick = span.ToIntTime(time);
            if (span.timeOffset > tick)
                return nullptr;
            if (span.end() >= tick)
                return &span;
        }
        return nullptr;
    }
    // The last one that has ended by then; those of a single tick don't count.
    const Span* FindPrevious(float time) const
    {
        const Span* previous = nullptr;
        for (const Span& span : spans)
        {
            if (span.length < 1)
                continue;
            if (span.end() >= span.ToIntTime(time))
                break;
            previous = &span;
        }
        return previous;
    }
    bool OverlapAnyAnimation(float begin, float end) const
    {
        if (FindCurrent(end))
            return true;
        const Span* previous = FindPrevious(end);
        return previous && previous->end() >= previous->ToIntTime(begin);
    }

    // The time itself, or one tick before or after the span that covers it.
    float MoveTimeBeforeStart(float time) const
    {
        const Span* current = FindCurrent(time);
        return current ? current->ToFloatTime(current->timeOffset - 1) : time;
    }
    float MoveTimeAfterEnd(float time) const
    {
        const Span* current = FindCurrent(time);
        return current ? current->ToFloatTime(current->end() + 1) : time;
    }

protected:
    bool Has(int index) const { return index >= 0 && index < int(spans.size()); }

    static Span NewSpan(float start, float duration = 0)
    {
        Span span;
        span.timeDiv = Span::recordedTimeDiv;
        span.timeOffset = span.ToIntTime(start);
        span.length = int16_t(span.ToIntTime(start + duration) - span.timeOffset);
        return span;
    }
    int Insert(Span span)
    {
        auto place = std::ranges::upper_bound(spans, span.timeOffset, {}, &Span::timeOffset);
        return int(spans.insert(place, std::move(span)) - spans.begin());
    }

    std::vector<Span> spans;
};
