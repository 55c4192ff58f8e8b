#pragma once

#include "engine/base/Standard.h"

namespace Map
{

// Whether two numbers differ by no more than rounding does.
inline bool IsNearly(float a, float b)
{
    return std::abs(a - b) <
           std::max(1e-6f * std::max(std::abs(a), std::abs(b)), 8 * std::numeric_limits<float>::denorm_min());
}

} // namespace Map
