/*
 * Records, plays and edits the angle of a joint as spans of keys in whole ticks. Recording gathers
 * a float curve, which StopRecording thins out and writes into the span; playback turns a span
 * back into a curve and keeps it for the next frames. Both use the same `curve`, with `curveStart`
 * naming its span by the first tick, so an edit of a span has to drop it.
 */
#include "client/customanim/recorders/AngleAnimRecorder.h"

#include "client/customanim/recorders/AnimCurveUtil.h"
#include "engine/base/Log.h"

void AngleAnimRecorder::StartRecording(float time)
{
    recordIndex = Insert(NewSpan(time));
    curve = {};
    curveStart = spans[size_t(recordIndex)].timeOffset;
}

void AngleAnimRecorder::RecordAngleDegree(float time, float degree)
{
    // Key times count from the span's start as rounded to a tick, not from the time that
    // StartRecording was given.
    if (isRecording())
        curve.Add(time - spans[size_t(recordIndex)].fTimeOffset(), degree);
}

float AngleAnimRecorder::StopRecording(float time)
{
    if (!isRecording())
        return time;
    AngleAnimData& span = spans[size_t(std::exchange(recordIndex, -1))];
    curve = AnimCurveUtil::Compress(curve, 1, 8);
    span.EndAt(span.ToIntTime(time));
    span.FromCurve(curve);
    return span.ToFloatTime(span.ToIntTime(time) + 1);
}

float AngleAnimRecorder::PlaybackAngleDegree(float time, float otherwise, bool& hit)
{
    const AngleAnimData* found = FindCurrent(time);
    hit = found;
    // In a gap `into` exceeds the length of the span found, so its curve is evaluated beyond the
    // end.
    if (!found)
        found = FindPrevious(time);
    if (!found)
        return otherwise;

    AngleAnimData& span = spans[size_t(found - spans.data())];
    float into = time - span.fTimeOffset();
    // `curve` belongs to the recording now, so a temporary one is built on each call.
    if (isRecording())
        return span.ToCurve().Evaluate(into);
    if (curveStart != span.timeOffset)
    {
        // Trims put off with Trim::Later take effect here, before the curve is made from the keys.
        span.TrimData();
        curve = span.ToCurve();
        curveStart = span.timeOffset;
    }
    return curve.Evaluate(into);
}

void AngleAnimRecorder::AddSmoothIn(float duration, float degree)
{
    if (spans.empty())
        return;
    AngleAnimData& first = spans.front();
    float start = first.fTimeOffset() - duration;
    if (start < 0)
        for (AngleAnimData& span : spans)
            span.timeOffset = int16_t(span.timeOffset + span.ToIntTime(-start));
    // Keys count from their span's start, so they move later by as much as the start moves
    // earlier. For a start at 0.3 s and a duration of 0.5 s, all spans first shift by 0.2 s; then
    // the first one begins at 0 and its old keys still fall at 0.5 s and after.
    int earlier = first.timeOffset - first.ToIntTime(std::max(start, 0.f));
    first.timeOffset = int16_t(first.timeOffset - earlier);
    first.length = int16_t(first.length + earlier);
    for (KeyData& key : first.keys)
        key.time = int16_t(key.time + earlier);
    first.keys.insert(first.keys.begin(), {0, KeyData::ToValue(degree)});
    curveStart.reset();
}

void AngleAnimRecorder::AddSmoothOut(float time, float duration, float degree)
{
    if (spans.empty())
        return;
    // If the last span ended at 2 s, a time of 2.5 and a duration of 0.4 add one from 2.5 to 2.9
    // that starts with the last angle. With a time of 1.5 the old span grows to 2.4 instead.
    if (const AngleAnimData& last = spans.back(); last.end() < last.ToIntTime(time))
    {
        AngleAnimData added = NewSpan(time);
        if (!last.keys.empty())
            added.keys.push_back({0, last.keys.back().value});
        spans.push_back(std::move(added));
    }
    AngleAnimData& span = spans.back();
    span.length = int16_t(span.length + span.ToIntTime(duration));
    span.keys.push_back({span.length, KeyData::ToValue(degree)});
    Forget(span);
}

void AngleAnimRecorder::TrimHead(int index, float time, Trim trim)
{
    if (AngleAnimData* span = FindToTrim(index, time))
    {
        span->StartAt(span->ToIntTime(time));
        if (trim == Trim::AtOnce)
            span->TrimData();
    }
}

void AngleAnimRecorder::TrimTail(int index, float time, Trim trim)
{
    if (AngleAnimData* span = FindToTrim(index, time))
    {
        span->EndAt(span->ToIntTime(time));
        if (trim == Trim::AtOnce)
            span->TrimData();
    }
}

AngleAnimData* AngleAnimRecorder::FindToTrim(int index, float time)
{
    if (!Has(index))
        return nullptr;
    AngleAnimData& span = spans[size_t(index)];
    int tick = span.ToIntTime(time);
    if (tick < span.timeOffset || tick > span.end())
    {
        engine::Log::Warning("Trimming invalid because time point is not in the time range of index: {}", index);
        return nullptr;
    }
    // Has to happen before the caller moves the start, by which Forget recognises the span.
    Forget(span);
    return &span;
}

void AngleAnimRecorder::TrimPendings()
{
    for (AngleAnimData& span : spans)
        span.TrimData();
}

void AngleAnimRecorder::ResetData(std::vector<AngleAnimData> recordings)
{
    BaseAnimRecorder::ResetData(std::move(recordings));
    curveStart.reset();
    recordIndex = -1;
}

void AngleAnimRecorder::DeleteDataChunkAt(int index)
{
    if (Has(index))
        Forget(spans[size_t(index)]);
    BaseAnimRecorder::DeleteDataChunkAt(index);
}

// Its curve has to be made again.
void AngleAnimRecorder::Forget(const AngleAnimData& span)
{
    // During a recording curveStart marks the curve being gathered, which must stay.
    if (!isRecording() && curveStart == span.timeOffset)
        curveStart.reset();
}
