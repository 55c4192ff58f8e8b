#pragma once

#include "engine/base/Math.h"

// Small helpers for code that belongs to no component. Calls that come later outlive the scene they were asked for
// in. A component has better ones: its own routines and tweens end with it.
struct Utilities
{
    struct Timer
    {
        static void In(double seconds, std::function<void()> callback); // of game time; at the earliest next frame
    };
    struct Wait
    {
        static void Until(std::function<bool()> condition, std::function<void()> callback);
    };
    struct Frames
    {
        static void SkipOne(std::function<void()> callback);
    };
    struct Vector
    {
        static engine::Vector2 Random2(); // left, right, down or up
    };

    // Lists of that many items; the last one has what remains.
    template <typename T>
    static std::vector<std::vector<T>> SplitList(const std::vector<T>& items, size_t nSize)
    {
        std::vector<std::vector<T>> lists;
        for (size_t i = 0; i < items.size(); i += nSize)
            lists.emplace_back(
                items.begin() + ptrdiff_t(i), items.begin() + ptrdiff_t(std::min(i + nSize, items.size())));
        return lists;
    }
};
