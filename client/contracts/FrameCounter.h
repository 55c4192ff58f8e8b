#pragma once

#include "engine/base/Standard.h"

// Counts the server's commits as they are applied. Who compares it with an earlier value knows whether one has come.
class FrameCounter
{
public:
    static uint32_t ticks() { return count; }
    static void Tick() { count++; }
    static void Reset() { count = 0; }

private:
    static inline uint32_t count = 0;
};
