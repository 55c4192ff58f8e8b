/*
 * Sets up a joint track with two recorders, the upper joint at 0 and the lower at 1, and gives it
 * its stored forms.
 */
#pragma once

#include "client/customanim/data/AnimDataPack.h"
#include "client/customanim/editor/tracks/JointAnimationTrack.h"

// The track of an arm or a leg.
class LimbAnimationTrackController : public JointAnimationTrack
{
public:
    LimbAnimationTrackController() : JointAnimationTrack(2) {}

    std::string SerializeToJsonString() override;
    bool DeserializeFromJsonString(std::string_view json) override;
    std::string SerializeToBytes() override;
    bool DeserializeFromBytes(std::string_view bytes) override;

private:
    // Answers false, with the track unchanged, when there is nothing to take or the two joints
    // don't match.
    bool Take(std::optional<CustomAnimData::LimbSpans> limb);
};
