#pragma once

#include "engine/base/Standard.h"

namespace schema
{

// Reads a square of yes-or-no answers packed row by row, the lowest bit first: the tiles of a room (16 wide) or
// where one can walk (8 wide). Whatever lies outside of the square or of the bytes is "no".
class BitMap
{
public:
    BitMap(std::span<const uint8_t> bytes, int width) : bytes(bytes), width(width) {}

    bool complete() const { return bytes.size() * 8 >= size_t(width) * size_t(width); }

    bool operator()(int x, int y) const
    {
        if (x < 0 || y < 0 || x >= width || y >= width)
            return false;
        auto bit = size_t(x + y * width);
        return bit / 8 < bytes.size() && (bytes[bit / 8] >> (bit % 8) & 1);
    }

private:
    std::span<const uint8_t> bytes;
    int width;
};

} // namespace schema
