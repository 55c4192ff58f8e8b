#pragma once

#include "engine/base/Standard.h"

#include <random>

// The chance of one run. Whoever draws from it in the same order gets the same land, on every machine.
class Random
{
public:
    explicit Random(uint32_t seed) : source(seed) {}

    float Between(float low, float high) { return low + (high - low) * float(source() >> 8) / float(0xFFFFFF); }
    int Below(int count) { return int(uint64_t(source()) * uint64_t(count) >> 32); } // 0 to count - 1

private:
    std::mt19937 source;
};
