#pragma once

#include "engine/base/Standard.h"

namespace engine
{

// Lends lists of an exact size to those who need one again and again, and keeps one of each size. A list comes as
// its last user left it. Main thread only.
//     auto indices = ArrayPool<uint8_t>::shared().Rent(count);   ...   ArrayPool<uint8_t>::shared().Return(indices);
template <typename T>
class ArrayPool
{
public:
    static ArrayPool& shared()
    {
        static ArrayPool pool;
        return pool;
    }

    std::vector<T> Rent(size_t size)
    {
        auto kept = lists.extract(size);
        return kept ? std::move(kept.mapped()) : std::vector<T>(size);
    }
    void Return(std::vector<T>& list)
    {
        if (!list.empty())
            lists.insert_or_assign(list.size(), std::move(list));
        list = {};
    }

private:
    std::unordered_map<size_t, std::vector<T>> lists;
};

} // namespace engine
