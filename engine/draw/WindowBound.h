#pragma once

#include "engine/base/Standard.h"

namespace engine
{

class WindowBoundBase
{
public:
    WindowBoundBase();
    virtual ~WindowBoundBase();
    WindowBoundBase(const WindowBoundBase&) = delete;
    virtual void reset() = 0;
};

// Holds something of the graphics card for an owner that may live longer than the window. It is made when first
// needed and emptied when the window goes.
template <typename T>
class WindowBound final : public WindowBoundBase
{
public:
    void reset() override { value.reset(); }
    T& operator=(std::unique_ptr<T> made) { return *(value = std::move(made)); }
    explicit operator bool() const { return value != nullptr; }
    T& operator*() const { return *value; }
    T* operator->() const { return value.get(); }

private:
    std::unique_ptr<T> value;
};

} // namespace engine
