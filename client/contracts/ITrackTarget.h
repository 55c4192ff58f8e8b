#pragma once

#include "engine/base/Math.h"

// Whom the camera can follow: a character.
struct ITrackTarget
{
    virtual ~ITrackTarget() = default;
    virtual engine::Vector3 trackPosition() const = 0; // the world point that the camera keeps in the middle
    virtual engine::Vector3 feetPosition() const = 0;  // of a rider those of the mount
};
