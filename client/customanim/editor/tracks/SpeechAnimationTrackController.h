/*
 * Fits speech into the snapshot track: the base class supplies the track, and the overrides here
 * measure, record and replay what the puppet says. The target is cast without a check, so it has
 * to be a RagdollSpeechController.
 */
#pragma once

#include "client/customanim/editor/ragdoll/RagdollSpeechController.h"
#include "client/customanim/editor/tracks/SnapshotAnimationTrack.h"
#include "client/customanim/recorders/SpeechAnimRecorder.h"

// What the puppet says.
class SpeechAnimationTrackController : public SnapshotAnimationTrack<SpeechAnimRecorder, SpeechAnimData>
{
public:
    ECustomAnimatable type() const override { return ECustomAnimatable::Speech; }
    bool consistentWithTargetStates() const override;
    std::string FirstWords() const; // none when nothing is said

protected:
    float SnapshotLength() const override;
    float Record(float duration) override;
    void Replay(float playTime) override;

private:
    RagdollSpeechController& speech() const { return static_cast<RagdollSpeechController&>(target()); }
    SpeechAnimData SaidAt(float time) const;
};
