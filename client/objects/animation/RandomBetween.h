#pragma once

#include <random>

// For what nobody has to see again the same way: how long an animation waits, where it begins.
inline float RandomBetween(float low, float high)
{
    static std::minstd_rand source{std::random_device{}()};
    return std::uniform_real_distribution(low, high)(source);
}
