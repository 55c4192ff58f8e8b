#pragma once

#include "client/customanim/editor/ragdoll/RagdollPart.h"
#include "client/customanim/tracks/ContinousAnimationTrack.h"

// The track of a part of the puppet that turns about joints. Each joint has a recorder, and their recordings always
// come together.
class JointAnimationTrack : public ContinousAnimationTrack
{
public:
    float endTime() const override;
    float MoveTimeBeforeStart(float time) const override;
    float MoveTimeAfterEnd(float time) const override;

protected:
    explicit JointAnimationTrack(int jointCount) : recorders(size_t(jointCount)) {}

    bool OverlapAnyAnimation(float begin, float end) const override;
    void StartRecording(float time) override;
    float StopRecording(float time) override;
    void DeleteDataChunkAt(int index) override;
    void TrimHeadDataChunkAt(int index, float time, Trim trim) override;
    void TrimTailDataChunkAt(int index, float time, Trim trim) override;
    void RecordData(float time) override;
    void PlaybackData(float playTime, float hitTime) override;
    void HighlightTarget(bool highlighted) override { part().Highlight(highlighted); }
    bool ConsistentWithTargetStates(float time) const override;

    const std::vector<AngleAnimData>& Recorded(int joint); // without anything left to trim
    void ResetStates(std::vector<std::vector<AngleAnimData>> spansOfJoints);

private:
    RagdollPart& part() const { return static_cast<RagdollPart&>(target()); }

    mutable std::vector<AngleAnimRecorder> recorders; // from the body outwards; they remember what they have played
};
