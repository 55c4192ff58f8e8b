/*
 * Records and replays the angles of several joints as if they were one track. Edits go to every
 * recorder with the same index and time, so that a section stands for the same chunk in each of
 * them. Recorder i belongs to joint i of the part, so the part must list at least as many joints
 * as there are recorders, in a fixed order.
 */
#include "client/customanim/editor/tracks/JointAnimationTrack.h"

#include "client/map/Nearly.h"

float JointAnimationTrack::endTime() const
{
    float end = 0;
    for (auto& recorder : recorders)
        end = std::max(end, recorder.globalEndTime());
    return end;
}

float JointAnimationTrack::MoveTimeBeforeStart(float time) const
{
    // Starting from the given time, the answer is never later than it; the recorder that has to go
    // back furthest decides. MoveTimeAfterEnd does the same the other way.
    float earliest = time;
    for (auto& recorder : recorders)
        earliest = std::min(earliest, recorder.MoveTimeBeforeStart(time));
    return earliest;
}

float JointAnimationTrack::MoveTimeAfterEnd(float time) const
{
    float latest = time;
    for (auto& recorder : recorders)
        latest = std::max(latest, recorder.MoveTimeAfterEnd(time));
    return latest;
}

// --- Recording

bool JointAnimationTrack::OverlapAnyAnimation(float begin, float end) const
{
    return std::ranges::any_of(recorders, [&](auto& recorder) { return recorder.OverlapAnyAnimation(begin, end); });
}

void JointAnimationTrack::StartRecording(float time)
{
    for (auto& recorder : recorders)
        recorder.StartRecording(time);
}

float JointAnimationTrack::StopRecording(float time)
{
    float passed = 0;
    for (auto& recorder : recorders)
    {
        // The recorders may answer different times, and the latest counts, but never less than 0.
        passed = std::max(passed, recorder.StopRecording(time));
        recorder.TrimPendings();
    }
    return passed;
}

void JointAnimationTrack::DeleteDataChunkAt(int index)
{
    for (auto& recorder : recorders)
        recorder.DeleteDataChunkAt(index);
}

void JointAnimationTrack::TrimHeadDataChunkAt(int index, float time, Trim trim)
{
    for (auto& recorder : recorders)
        recorder.TrimHead(index, time, trim);
}

void JointAnimationTrack::TrimTailDataChunkAt(int index, float time, Trim trim)
{
    for (auto& recorder : recorders)
        recorder.TrimTail(index, time, trim);
}

// --- The part of the puppet

void JointAnimationTrack::RecordData(float time)
{
    auto joints = part().joints();
    // Angles are wrapped here as in ConsistentWithTargetStates, so that recorded and present
    // values are comparable.
    for (size_t i = 0; i < recorders.size(); i++)
        recorders[i].RecordAngleDegree(time, WrapAngle(joints[i]->eulerZ()));
}

// It can be dragged only where nothing is recorded, so that a pose never gets lost by accident.
void JointAnimationTrack::PlaybackData(float playTime, float hitTime)
{
    auto joints = part().joints();
    bool isRecorded = false;
    for (size_t i = 0; i < recorders.size(); i++)
    {
        bool hit;
        joints[i]->eulerZ(recorders[i].PlaybackAngleDegree(playTime, 0, hit));
        // One joint with a recording is enough to lock the handle, because dragging it would turn
        // the other joints as well.
        isRecorded |= hit;
    }
    part().EnableInteraction(Map::IsNearly(playTime, hitTime) && !isRecorded && !locked());
}

bool JointAnimationTrack::ConsistentWithTargetStates(float time) const
{
    // In degrees. Against a recorded 30, a joint at 30.4 still agrees and one at 30.6 doesn't.
    constexpr float rounding = 0.5f;
    auto joints = part().joints();
    for (size_t i = 0; i < recorders.size(); i++)
        if (std::abs(WrapAngle(joints[i]->eulerZ()) - recorders[i].PlaybackAngleDegree(time)) > rounding)
            return false;
    return true;
}

// --- Storing

const std::vector<AngleAnimData>& JointAnimationTrack::Recorded(int joint)
{
    // Trimmed first, so that what is stored holds no leftovers. The result refers to the
    // recorder's own list, so it must be used before the recorder changes.
    recorders[size_t(joint)].TrimPendings();
    return recorders[size_t(joint)].recordings();
}

void JointAnimationTrack::ResetStates(std::vector<std::vector<AngleAnimData>> spansOfJoints)
{
    RemoveAllSections();
    // Takes one list per recorder without checking the count; the caller must supply them all.
    for (size_t i = 0; i < recorders.size(); i++)
        recorders[i].ResetData(std::move(spansOfJoints[i]));
    // Sections are made from the first joint alone. The other joints must have spans of the same
    // number, starts and lengths, or the section indices would point at the wrong chunks.
    for (const AngleAnimData& span : recorders.front().recordings())
        AddSection(span.fTimeOffset()).SetLength(span.fLength());
}
