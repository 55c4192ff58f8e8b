#pragma once

#include "client/contracts/TilePosition.h"

namespace Map
{

// A chunk that keeps one value a tile.
template <typename T>
class DenseChunk
{
public:
    DenseChunk(TilePosition origin, int size) : origin(origin), size(size), values(size_t(size) * size) {}

    TilePosition position() const { return origin; }
    T& operator[](TilePosition relative) { return values[size_t(relative.y) * size + relative.x]; }

    auto begin() { return values.begin(); } // row by row from the south
    auto end() { return values.end(); }

private:
    TilePosition origin;
    int size;
    std::vector<T> values;
};

} // namespace Map
