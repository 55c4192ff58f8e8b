#pragma once

#include "engine/base/Log.h"

namespace engine
{

// What can be used again.
struct IResetable
{
    virtual ~IResetable() = default;
    virtual void ResetInstance() = 0; // on its way back to the pool
    virtual void PostReset() {}       // when it is there
};

// Keeps objects that would otherwise be made and thrown away each frame. It owns them all.
template <typename T>
class Pool
{
public:
    explicit Pool(size_t capacity) { free.reserve(capacity); }

    T* New()
    {
        if (free.empty())
            return all.emplace_back(std::make_unique<T>()).get();
        T* latest = free.back();
        free.pop_back();
        return latest;
    }

    void Release(T* object)
    {
        if (std::find(free.begin(), free.end(), object) != free.end())
            return Log::Error("An object was given back to its pool twice");
        object->ResetInstance();
        free.push_back(object);
        object->PostReset();
    }

private:
    std::vector<std::unique_ptr<T>> all;
    std::vector<T*> free;
};

} // namespace engine
