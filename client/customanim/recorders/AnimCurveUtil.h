#pragma once

#include "engine/motion/Curve.h"

// Leaves out the keys of recorded curves that aren't missed.
struct AnimCurveUtil
{
    // Afterwards they differ by less than maxDelta wherever it was checked: so often on each side of a key.
    static engine::Curve Compress(const engine::Curve& curve, float maxDelta, int checkSteps);
};
