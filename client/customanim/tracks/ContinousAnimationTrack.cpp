/*
 * Moves a track through time and either records its target or plays the recording back. Setting
 * currentTime drives both: while recording it lengthens the section, takes samples and clears what
 * lies ahead, otherwise it plays at the wrapped time. Snapshots record single poses as sections of
 * their own. Sections and data chunks share their indexes, so deleting and trimming must change
 * both, and MarkDirty follows.
 */
#include "client/customanim/tracks/ContinousAnimationTrack.h"

constexpr float sampleInterval = 1 / 30.f;
constexpr float heldTime = 0.1f; // of the pose in a snapshot

void ContinousAnimationTrack::Initialize(
    ECustomAnimatable type, float totalLength, engine::Component& target, float currentTime, ISectionHost& host)
{
    ownType = type;
    ownTarget = &target;
    now = currentTime;
    this->totalLength = totalLength;
    this->host = &host;
    border(ECustomAnimBorder::Stop);
    locked(false);
    Listen(highlightChangedEvent, &ContinousAnimationTrack::HighlightTarget);
    // The listener is added first and a new track counts as highlighted, so this call reaches
    // HighlightTarget.
    highlighted(false);
}

void ContinousAnimationTrack::currentTime(float time)
{
    now = time;
    if (isRecording())
    {
        recordingSection->SetLength(now - recordStartTime);
        // The bar grows on each call, but samples are spaced: calls 0.02 apart sample every second
        // time.
        if (now - lastSample >= sampleInterval)
            Sample();
        RecordOver();
    }
    else if (allowPlayback())
        PlaybackData(WrapTime(now), now);
}

// --- Recording

bool ContinousAnimationTrack::TryStartRecording()
{
    if (isRecording() || locked() || OverlapAnyAnimation(now, now))
        return false;
    recordStartTime = now;
    StartRecording(now);
    Sample();
    recordingSection = &AddSection(now);
    return true;
}

float ContinousAnimationTrack::StopRecording()
{
    if (!isRecording())
        return now;
    recordStartTime = -1;
    recordingSection = nullptr;
    return StopRecording(now);
}

void ContinousAnimationTrack::Sample()
{
    lastSample = now;
    RecordData(now);
    MarkDirty();
}

// What lies ahead gives way to what is recorded now.
void ContinousAnimationTrack::RecordOver()
{
    int next = FindSectionIndex(recordingSection.get()) + 1;
    // Deleting moves the following section to the same index, so next stays. When a recording from
    // 1 reaches 4, a section from 2 to 3 is gone and one from 3.5 to 6 becomes 4 to 6.
    while (next < int(sections.size()) && sections[size_t(next)]->end() <= now)
        DeleteAt(next);
    TrimHeadAt(next, Trim::Later);
}

std::optional<float> ContinousAnimationTrack::TakeSnapshot(float transitionTime)
{
    return transitionTime < 0 ? TakeSeparateSnapshot() : TakeTransitionSnapshot(transitionTime);
}

// After it the part is led from where the section before has left it.
std::optional<float> ContinousAnimationTrack::TakeSeparateSnapshot()
{
    float end = std::min(now + heldTime, totalLength);
    if (locked() || OverlapAnyAnimation(now, end))
        return std::nullopt;
    StartRecording(now);
    RecordData(now);
    RecordData(end);
    AnimationSectionUIController& section = AddSection(now);
    section.SetLength(heldTime);
    float passed = StopRecording(end);

    AnimationSectionUIController* before = GetPrev(&section);
    // With a section ending at 2 and a snapshot at 5, this fills 2 to 5 with the poses played back
    // at both ends. The snapshot is recorded before, so that PlaybackData can find it at 5.
    // Without a gap nothing is added.
    if (float start = before ? before->end() : 0; start < now)
    {
        StartRecording(start);
        PlaybackData(start, start);
        RecordData(start);
        PlaybackData(now, now);
        RecordData(now);
        AddSection(start).SetLength(now - start);
        StopRecording(now);
    }
    MarkDirty();
    return passed;
}

std::optional<float> ContinousAnimationTrack::TakeTransitionSnapshot(float transitionTime)
{
    float start = std::clamp(now - transitionTime, 0.f, totalLength), end = std::min(now + heldTime, totalLength);
    if (locked() || OverlapAnyAnimation(start, end))
        return std::nullopt;
    StartRecording(start);
    // The end comes first: the target still has the pose to keep, and PlaybackData then replaces
    // it with the one at start. At 5 with a transition of 2 the section runs from 3 to 5.1.
    RecordData(end);
    PlaybackData(start, start);
    RecordData(start);
    float passed = StopRecording(end);
    AddSection(start).SetLength(end - start);
    MarkDirty();
    return passed;
}

// --- Sections

void ContinousAnimationTrack::DeleteAnimSection(AnimationSectionUIController& section)
{
    if (int index = FindSectionIndex(&section); index >= 0)
        DeleteAt(index);
}

void ContinousAnimationTrack::DeleteAt(int index)
{
    RemoveSection(index);
    DeleteDataChunkAt(index);
    if (sections.empty())
        border(ECustomAnimBorder::Stop);
    MarkDirty();
}

void ContinousAnimationTrack::TrimHeadBasedOnCurrentTime(AnimationSectionUIController& section)
{
    TrimHeadAt(FindSectionIndex(&section), Trim::AtOnce);
}

void ContinousAnimationTrack::TrimHeadAt(int index, Trim trim)
{
    if (index < 0 || index >= int(sections.size()))
        return;
    AnimationSectionUIController& section = *sections[size_t(index)];
    // The time must lie inside: at the start there is nothing to cut, and at the end nothing would
    // be left. Cutting 2 to 6 at 3 leaves 3 to 6.
    if (section.start() >= now || now >= section.end())
        return;
    section.ResetStart(now);
    TrimHeadDataChunkAt(index, now, trim);
    MarkDirty();
}

void ContinousAnimationTrack::TrimTailBasedOnCurrentTime(AnimationSectionUIController& section)
{
    int index = FindSectionIndex(&section);
    if (index < 0 || section.start() >= now || now >= section.end())
        return;
    section.SetLength(now - section.start());
    TrimTailDataChunkAt(index, now, Trim::AtOnce);
    MarkDirty();
}

float ContinousAnimationTrack::WrapAngle(float angle)
{
    // Both 180 and -180 stay as they are: 190 gives -170, and 540 gives 180.
    while (angle > 180)
        angle -= 360;
    while (angle < -180)
        angle += 360;
    return angle;
}
