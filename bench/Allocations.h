#pragma once

#include "engine/base/Standard.h"

// What the program has asked for since its start, counted by the operators new of Allocations.cpp.
struct Allocations
{
    static int64_t count();
    static int64_t bytesInUse();
};
