#pragma once

#include "client/customanim/recorders/AngleAnimRecorder.h"
#include "client/customanim/tracks/BaseAnimationTrack.h"

// A track that records its part of the puppet while time goes on. The section at an index stands for the recording at
// the same index.
class ContinousAnimationTrack : public BaseAnimationTrack
{
public:
    void Initialize(ECustomAnimatable type, float totalLength, engine::Component& target, float currentTime,
        ISectionHost& host) override;
    ECustomAnimatable type() const override { return ownType; }
    float currentTime() const override { return now; }
    void currentTime(float time) override;
    bool consistentWithTargetStates() const override { return ConsistentWithTargetStates(now); }

    bool TryStartRecording() override;
    float StopRecording() override;
    std::optional<float> TakeSnapshot(float transitionTime) override;

    void DeleteAnimSection(AnimationSectionUIController& section) override;
    void TrimHeadBasedOnCurrentTime(AnimationSectionUIController& section) override;
    void TrimTailBasedOnCurrentTime(AnimationSectionUIController& section) override;

    static float WrapAngle(float angle); // into -180 to 180

protected:
    using Trim = AngleAnimRecorder::Trim;

    // --- What a track of joints does with its recorders
    virtual bool OverlapAnyAnimation(float begin, float end) const = 0;
    virtual void StartRecording(float time) = 0;
    virtual float StopRecording(float time) = 0; // answers where the time goes on
    virtual void DeleteDataChunkAt(int index) = 0;
    virtual void TrimHeadDataChunkAt(int index, float time, Trim trim) = 0;
    virtual void TrimTailDataChunkAt(int index, float time, Trim trim) = 0;
    // --- and with the part that it moves
    virtual void RecordData(float time) = 0;                      // as the part is now
    virtual void PlaybackData(float playTime, float hitTime) = 0; // as recorded at playTime; the pointer is at hitTime
    virtual void HighlightTarget(bool highlighted) = 0;
    virtual bool ConsistentWithTargetStates(float time) const = 0;

    engine::Component& target() const { return *ownTarget; }

private:
    bool isRecording() const { return recordStartTime >= 0; }
    void Sample();
    void RecordOver();
    void DeleteAt(int index);
    void TrimHeadAt(int index, Trim trim);
    std::optional<float> TakeSeparateSnapshot();
    std::optional<float> TakeTransitionSnapshot(float transitionTime);

    engine::Ref<engine::Component> ownTarget;
    engine::Ref<AnimationSectionUIController> recordingSection;
    ECustomAnimatable ownType = ECustomAnimatable::Head;
    float now = 0;
    float recordStartTime = -1, lastSample = 0;
};
