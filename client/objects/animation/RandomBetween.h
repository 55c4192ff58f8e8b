#pragma once

#include <random>

// For what nobody has to see again the same way: how long an animation waits, where it begins.
inline float RandomBetween(float low, float high)
{
    static std::minstd_rand source{std::random_device{}()};
    return std::uniform_real_distribution(low, high)(source);
}

// One of several, which mustn't be none.
template <typename T>
const T& OneOf(const std::vector<T>& several)
{
    size_t last = several.size() - 1;
    return several[std::min(size_t(RandomBetween(0, float(several.size()))), last)];
}
