#pragma once

#include "client/contracts/TilePosition.h"

namespace Map
{

// The moving objects of one chunk of the map.
template <typename T>
struct IChunk
{
    virtual ~IChunk() = default;

    virtual TilePosition position() const = 0; // the south-west tile
    virtual bool Contains(TilePosition worldPosition) const = 0;
    virtual void Add(T& obj) = 0;
    virtual void Remove(T& obj) = 0;
};

} // namespace Map
