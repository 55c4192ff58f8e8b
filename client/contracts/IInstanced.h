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

    // The object itself when it is a T, which may be a class or an interface.
    template <typename T>
    T* As()
    {
        return dynamic_cast<T*>(this);
    }
};

} // namespace Game
