#pragma once

#include "client/contracts/EAnimType.h"
#include "engine/scene/Fields.h"

// How one sprite moves by itself while its view does something: swaying, rocking, turning, fading. Frequencies are
// cycles per second, phases cycles, angles turns against the clock's way.
struct SpriteAnimData
{
    EAnimType type = EAnimType::ground;
    engine::Vector2 offset{0, 0};
    float xOscPerSec = 0, xAmp = 0, xPhase = 0;
    float yOscPerSec = 0, yAmp = 0, yPhase = 0;
    engine::Vector2 rotationCenterOffset{0, 0}; // what it turns about
    float rotPerSec = 0, rotPhase = 0;
    float rockOscPerSec = 0, rockAmp = 0, rockPhase = 0;
    float durationSec = 0, pauseSec = 0, startPauseSec = 0; // it runs, holds still, and runs on
    float alphaOscPerSec = 0, alphaHardness = 0, alphaMin = 1, alphaMax = 1, alphaPhase = 0;

    void Describe(engine::Fields& fields);

    float LocalTime(double clock) const; // without the pauses
    engine::Vector2 Position(float time) const;
    float Alpha(float time) const;
    float Rocking(float time) const; // radians
    float Rotation(float time) const;
    bool isAnimatingRot() const { return rotPerSec > 0 || rotPhase != 0 || rockOscPerSec > 0 || rockPhase != 0; }
};
