#pragma once

#include <cstdint>

// Counts what this thread has asked operator new for since its start, to notice frames that allocate.
int64_t allocations();
