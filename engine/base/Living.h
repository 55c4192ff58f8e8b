#pragma once

#include "engine/base/Standard.h"

namespace engine
{

// An object that others may refer to without keeping it alive, by Ref or Lease.
class Living
{
public:
    struct Life
    {
        bool alive = true;
        uint32_t lease = 0; // grows each time the object goes back to its pool
    };

    Living() = default;
    Living(const Living&) = delete;
    Living& operator=(const Living&) = delete;
    virtual ~Living() { EndLife(); }

    // From now on every reference reads as none.
    void EndLife()
    {
        if (life)
            life->alive = false;
        ended = true;
    }
    // Pools call this when they take the object back: leases read as none, references stay valid.
    void EndLeases() { Share()->lease++; }
    bool alive() const { return !ended; }

    const std::shared_ptr<Life>& Share() const
    {
        if (!life)
        {
            life = std::make_shared<Life>();
            life->alive = !ended;
        }
        return life;
    }

private:
    mutable std::shared_ptr<Life> life; // made for the first reference
    bool ended = false;
};

template <typename T>
const Living* LivingOf(const T* pointer)
{
    if constexpr (std::is_base_of_v<Living, T>)
        return pointer;
    else // an interface: the object behind it is the living one
        return dynamic_cast<const Living*>(pointer);
}

// Using a reference that reads as none is an exception, not a crash: it ends at the next boundary, which logs it.
[[noreturn]] void ThrowNoneReferred(std::string_view function);

// Refers to a component, an interface of it or a scene object that somebody else owns. It reads as none once
// the object is destroyed, and stays valid while the object waits in a pool.
template <typename T>
class Ref
{
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object) : object(object), life(object ? LivingOf(object)->Share() : nullptr) {}
    template <typename Other>
        requires std::is_convertible_v<Other*, T*>
    Ref(const Ref<Other>& other) : Ref(static_cast<T*>(other.get()))
    {
    }

    T* get() const { return life && life->alive ? object : nullptr; }
    T* operator->() const { return &**this; }
    T& operator*() const
    {
        if (T* target = get()) [[likely]]
            return *target;
        ThrowNoneReferred(__PRETTY_FUNCTION__);
    }
    explicit operator bool() const { return get() != nullptr; }
    bool operator==(const Ref& other) const { return get() == other.get(); }
    bool operator==(const T* other) const { return get() == other; }

private:
    T* object = nullptr;
    std::shared_ptr<Living::Life> life;
};

// Refers to a pooled instance from outside. It reads as none as soon as the instance has gone back to its
// pool, so a reused instance never passes for its successor.
template <typename T>
class Lease
{
public:
    Lease() = default;
    Lease(std::nullptr_t) {}
    Lease(T* object) : object(object), life(object ? LivingOf(object)->Share() : nullptr), lease(life ? life->lease : 0)
    {
    }
    template <typename Other>
        requires std::is_convertible_v<Other*, T*>
    Lease(const Lease<Other>& other) : Lease(static_cast<T*>(other.get()))
    {
    }

    T* get() const { return life && life->alive && life->lease == lease ? object : nullptr; }
    T* operator->() const { return &**this; }
    T& operator*() const
    {
        if (T* target = get()) [[likely]]
            return *target;
        ThrowNoneReferred(__PRETTY_FUNCTION__);
    }
    explicit operator bool() const { return get() != nullptr; }
    bool operator==(const Lease& other) const { return get() == other.get(); }
    bool operator==(const T* other) const { return get() == other; }

private:
    T* object = nullptr;
    std::shared_ptr<Living::Life> life;
    uint32_t lease = 0;
};

} // namespace engine
