/*
 * Sets up a joint track with one recorder and gives it its stored forms; the part it is attached
 * to must have at least one joint.
 */
#pragma once

#include "client/customanim/editor/tracks/JointAnimationTrack.h"

// The track of the head or the body.
class HingeAnimationTrackController : public JointAnimationTrack
{
public:
    HingeAnimationTrackController() : JointAnimationTrack(1) {}

    std::string SerializeToJsonString() override;
    bool DeserializeFromJsonString(std::string_view json) override;
    std::string SerializeToBytes() override;
    bool DeserializeFromBytes(std::string_view bytes) override;
};
