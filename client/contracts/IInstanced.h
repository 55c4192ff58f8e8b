#pragma once

#include "engine/base/Standard.h"

struct IObject;
namespace Map
{
template <typename T>
struct IChunk;
}

namespace Game
{

// A world object that the server knows, as the registry of instances holds it.
struct IInstanced
{
    virtual ~IInstanced() = default;

    virtual uint64_t instanceId() const = 0; // 0 for a view that stands for no object of the server
    virtual IObject* parent() const = 0;     // what contains, holds or carries it; none when it lies on the map
    virtual void parent(IObject* value) = 0;
    virtual Map::IChunk<IObject>* mapChunk() const = 0; // the part of the map that lists it among what moves
    virtual void mapChunk(Map::IChunk<IObject>* value) = 0;

    // The object itself when it is a T, which may be a class or an interface. Quick for many of one kind in a row,
    // as the last kind is remembered.
    template <typename T>
    T* As()
    {
        static const std::type_info* lastKind = nullptr;
        static ptrdiff_t distance = 0; // from here to the T in an object of that kind
        static bool isOne = false;
        const std::type_info& kind = typeid(*this);
        if (&kind != lastKind)
        {
            T* found = dynamic_cast<T*>(this);
            isOne = found != nullptr;
            distance = isOne ? reinterpret_cast<char*>(found) - reinterpret_cast<char*>(this) : 0;
            lastKind = &kind;
        }
        return isOne ? reinterpret_cast<T*>(reinterpret_cast<char*>(this) + distance) : nullptr;
    }
};

} // namespace Game
