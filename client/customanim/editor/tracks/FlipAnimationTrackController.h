/*
 * Records the side the puppet faces as snapshots of one fixed length and sets it again on replay.
 * The base class decides when to record and replay, while this class reads and writes the puppet's
 * flip state.
 */
#pragma once

#include "client/customanim/editor/ragdoll/RagdollUIController.h"
#include "client/customanim/editor/tracks/SnapshotAnimationTrack.h"
#include "client/customanim/recorders/FlipAnimRecorder.h"

// Which way the puppet faces.
class FlipAnimationTrackController : public SnapshotAnimationTrack<FlipAnimRecorder, FlipAnimData>
{
public:
    static constexpr float kSectionLength = 1;

    ECustomAnimatable type() const override { return ECustomAnimatable::Flip; }
    bool consistentWithTargetStates() const override { return FlippedAt(currentTime()) == ragdoll().flipped(); }

protected:
    float SnapshotLength() const override { return kSectionLength; }
    float Record(float duration) override
    {
        return recorder.TakeSnapshot(currentTime(), duration, ragdoll().flipped());
    }
    void Replay(float playTime) override
    {
        // Set as a change that doesn't come from the player, so listeners of flipChangeEvent can
        // tell replay from a click.
        ragdoll().flipped(FlippedAt(playTime));
        // The flip buttons work only where a whole section of this length would still fit.
        ragdoll().flipInteractable(isFree(playTime, kSectionLength));
    }

private:
    // The cast is unchecked: Initialize must have been given a RagdollUIController.
    RagdollUIController& ragdoll() const { return static_cast<RagdollUIController&>(target()); }
    bool FlippedAt(float time) const
    {
        bool hit;
        return recorder.PlaybackFlip(time, false, hit);
    }
};
