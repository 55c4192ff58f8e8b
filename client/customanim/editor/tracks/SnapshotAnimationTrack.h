/*
 * Provides the track logic for states recorded in one go, leaving it to derived classes to read
 * the target in Record and set it in Replay. TakeSnapshot writes to the recorder and adds a
 * section; setting the current time replays what is recorded there. Sections and recordings share
 * their indices, so whatever adds, removes or resets one must do the same to the other. Initialize
 * must come first, since it supplies the target.
 */
#pragma once

#include "client/customanim/data/AnimDataPack.h"
#include "client/customanim/editor/tracks/TrackJson.h"
#include "client/customanim/tracks/BaseAnimationTrack.h"
#include "client/map/Nearly.h"

// A track whose state doesn't move but changes from time to time. Each recording is one state that lasts a while.
template <typename Recorder, typename Span>
class SnapshotAnimationTrack : public BaseAnimationTrack
{
public:
    void Initialize(ECustomAnimatable type, float totalLength, engine::Component& target, float currentTime,
        ISectionHost& host) override
    {
        this->totalLength = totalLength;
        this->host = &host;
        ownTarget = &target;
        now = currentTime;
        border(ECustomAnimBorder::Stop);
        locked(false);
        highlighted(false);
    }

    float currentTime() const override { return now; }
    void currentTime(float time) override
    {
        now = time;
        // Only the replayed time is wrapped; now keeps the time as given, and isFree relies on
        // that difference.
        if (allowPlayback())
            Replay(WrapTime(time));
    }
    float endTime() const override { return recorder.globalEndTime(); }
    float MoveTimeBeforeStart(float time) const override { return recorder.MoveTimeBeforeStart(time); }
    float MoveTimeAfterEnd(float time) const override { return recorder.MoveTimeAfterEnd(time); }

    bool TryStartRecording() override
    {
        // Starting already takes the whole snapshot. StopRecording has nothing left to do but
        // answer where the time goes on, which is kept in nextStart.
        std::optional<float> passed = TakeSnapshot(separate);
        nextStart = passed.value_or(0);
        return passed.has_value();
    }
    float StopRecording() override { return nextStart; }
    std::optional<float> TakeSnapshot(float) override
    {
        float duration = SnapshotLength();
        // The whole length must be free: at time 3 with a length of 1, a recording that begins at
        // 3.5 prevents the snapshot. Nothing has been changed by then.
        if (locked() || recorder.OverlapAnyAnimation(now, now + duration))
            return std::nullopt;
        float passed = Record(duration);
        AddSection(now).SetLength(duration);
        MarkDirty();
        return passed;
    }

    void DeleteAnimSection(AnimationSectionUIController& section) override
    {
        // Looked up before the section is removed, because the recorder needs the same index
        // afterwards.
        int index = FindSectionIndex(&section);
        if (index < 0)
            return;
        RemoveSection(index);
        recorder.DeleteDataChunkAt(index);
        // With nothing left to repeat, the border goes back to what Initialize sets.
        if (sections.empty())
            border(ECustomAnimBorder::Stop);
        MarkDirty();
    }
    void TrimHeadBasedOnCurrentTime(AnimationSectionUIController&) override {} // a state has no part
    void TrimTailBasedOnCurrentTime(AnimationSectionUIController&) override {}

    std::string SerializeToBytes() override { return engine::ToMessagePack(recorder.recordings()); }
    bool DeserializeFromBytes(std::string_view bytes) override
    {
        return ResetStates(CustomAnimData::ReadTrack<std::vector<Span>>(bytes));
    }
    std::string SerializeToJsonString() override { return engine::ToJson(TrackJson<Span>{recorder.recordings()}); }
    bool DeserializeFromJsonString(std::string_view json) override
    {
        auto read = ReadTrackJson<TrackJson<Span>>(json);
        // A failed read is passed on as an empty optional, so both formats fail in the same place.
        return ResetStates(read ? std::optional(std::move(read->spans)) : std::nullopt);
    }

protected:
    virtual float SnapshotLength() const = 0;
    virtual float Record(float duration) = 0; // the target's state, from now on; answers where the time goes on
    virtual void Replay(float playTime) = 0;
    // Whether the player may change the state: nothing is recorded here, and no border repeats what is.
    bool isFree(float playTime, float duration) const
    {
        // If a border repeats the recording, the wrapped time differs from now: with now at 5 and
        // playTime at 1, the state shown belongs to 1 and may not be edited.
        return Map::IsNearly(playTime, now) && !recorder.OverlapAnyAnimation(now, now + duration) && !locked();
    }
    engine::Component& target() const { return *ownTarget; }

    // They overlap where a text is short: the earliest lies on top.
    Section& AddSection(float timeOffset) override
    {
        Section& added = BaseAnimationTrack::AddSection(timeOffset);
        // Goes from last to first and puts each one at the end of its siblings. Sections A, B, C
        // thus end up as C, B, A, with A drawn last.
        for (auto section = sections.rbegin(); section != sections.rend(); ++section)
            (*section)->object().siblingIndex(std::numeric_limits<int>::max());
        return added;
    }

    Recorder recorder;

private:
    bool ResetStates(std::optional<std::vector<Span>> spans)
    {
        // Checked before anything is removed, so unreadable data leaves the track as it was.
        if (!spans)
            return false;
        RemoveAllSections();
        recorder.ResetData(std::move(*spans));
        // Read from the recorder, since the spans were moved into it; this way the sections follow
        // the order of its own list.
        for (const Span& span : recorder.recordings())
            AddSection(span.fTimeOffset()).SetLength(span.fLength());
        return true;
    }

    engine::Ref<engine::Component> ownTarget;
    float now = 0, nextStart = 0;
};
