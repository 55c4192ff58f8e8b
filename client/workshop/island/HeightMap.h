/*
 * Stores a rectangle of heights in one array, row after row. Places aren't checked, so callers
 * must stay within width and height.
 */
#pragma once

#include "engine/base/Math.h"

// Heights by column and row.
class HeightMap
{
public:
    HeightMap(int width, int height) : columns(width), rows(height), values(size_t(width) * size_t(height)) {}

    int width() const { return columns; }
    int height() const { return rows; }
    // In a map 3 wide, (2, 1) is value 1 * 3 + 2 = 5.
    float& At(int x, int y) { return values[size_t(y) * size_t(columns) + size_t(x)]; }
    float At(int x, int y) const { return values[size_t(y) * size_t(columns) + size_t(x)]; }
    // The map must have at least one value, here and in maxValue.
    float minValue() const { return *std::ranges::min_element(values); }
    float maxValue() const { return *std::ranges::max_element(values); }
    template <typename Call>
    void ForEach(Call call)
    {
        // The call gets a reference and can change the height in place.
        for (int y = 0; y < rows; y++)
            for (int x = 0; x < columns; x++)
                call(x, y, At(x, y));
    }

private:
    int columns, rows;
    std::vector<float> values;
};
