#pragma once

#include "client/contracts/TilePosition.h"
#include "engine/base/Log.h"

namespace Map
{

// A chunk that keeps two values a tile. It comes as a whole: either as one value for each place or, since few of them
// differ, as a palette with one byte for each place.
//
// The places run row by row from the south, west to east, the two of a tile next to each other.
template <typename T>
class SparseDoubleValueChunk
{
public:
    SparseDoubleValueChunk(TilePosition origin, int size) : origin(origin), size(size) {}

    TilePosition position() const { return origin; }

    // Without indices there must be one value for each place. A block that does not fit is refused, and what the
    // chunk held stays.
    bool WriteAll(std::span<const T> newValues, std::span<const uint8_t> newIndices)
    {
        size_t places = 2 * size_t(size) * size_t(size);
        if (newIndices.empty() && newValues.size() != places)
        {
            engine::Log::Error("number of samples does not match the expected size");
            return false;
        }
        if (!newIndices.empty() && newIndices.size() != places)
        {
            engine::Log::Error("number of indices does not match the expected size");
            return false;
        }
        if (!newIndices.empty() && *std::max_element(newIndices.begin(), newIndices.end()) >= newValues.size())
        {
            engine::Log::Error("an index lies beyond the {} samples", newValues.size());
            return false;
        }
        values.assign(newValues.begin(), newValues.end());
        indices.assign(newIndices.begin(), newIndices.end());
        return true;
    }

    // One of the two values of a tile, 0 or 1; none as long as nothing was written.
    const T* Read(TilePosition relative, int which) const
    {
        if (values.empty())
            return nullptr;
        size_t place = PlaceOf(relative, which);
        return &values[indices.empty() ? place : indices[place]];
    }

    // Changes one value of a chunk that was written before.
    void Write(TilePosition relative, int which, const T& value)
    {
        if (!indices.empty())
        {
            std::vector<T> each;
            for (uint8_t index : indices)
                each.push_back(values[index]);
            values = std::move(each);
            indices.clear();
        }
        values[PlaceOf(relative, which)] = value;
    }

private:
    size_t PlaceOf(TilePosition relative, int which) const
    {
        return 2 * (size_t(relative.y) * size + relative.x) + which;
    }

    TilePosition origin;
    int size;
    std::vector<T> values;
    std::vector<uint8_t> indices;
};

} // namespace Map
