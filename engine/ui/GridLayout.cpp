/*
 * Measures and places children in equal cells. Both passes take their columns from ColumnsFor. The
 * vertical one reads the element's width, so that must be settled first.
 */
#include "engine/ui/GridLayout.h"

namespace engine
{

void GridLayout::Describe(Fields& fields)
{
    fields("cell", cellSize);
    fields("spacing", gap);
    fields("padding", edges);
    fields("alignment", align);
    fields("columns", fixedColumns);
    fields("rows", fixedRows);
}

int GridLayout::ColumnsFor(size_t count, float width) const
{
    // Fixed columns win over fixed rows.
    if (fixedColumns > 0)
        return fixedColumns;
    if (fixedRows > 0)
        return std::max(1, (int(count) + fixedRows - 1) / fixedRows);
    // One gap more, as n cells have n - 1 gaps between them; the small rest absorbs rounding.
    // Width 320 with cells of 100 and gaps of 10 gives 330 / 110 = 3 columns.
    float room = width - edges.left - edges.right + gap.x + 0.001f;
    return std::max(1, int(room / std::max(1.0f, cellSize.x + gap.x)));
}

static float Length(int cells, float cell, float gap) { return cells > 0 ? float(cells) * (cell + gap) - gap : 0; }

LayoutWish GridLayout::Measure(Axis axis)
{
    size_t count = elements().size();
    if (axis == Axis::Horizontal)
    {
        // Without a fixed number any width of at least one column will do.
        bool fixed = fixedColumns > 0 || fixedRows > 0;
        // Otherwise about as many columns as rows: 10 children give 4.
        int most = fixed ? ColumnsFor(count, 0) : int(std::ceil(std::sqrt(float(count))));
        float ends = edges.left + edges.right;
        return {Length(fixed ? most : 1, cellSize.x, gap.x) + ends, Length(most, cellSize.x, gap.x) + ends, 0};
    }
    int columns = ColumnsFor(count, element().size().x);
    int rows = (int(count) + columns - 1) / columns;
    float height = Length(rows, cellSize.y, gap.y) + edges.top + edges.bottom;
    return {height, height, 0};
}

void GridLayout::Arrange(Axis axis)
{
    auto children = elements();
    int i = int(axis), columns = ColumnsFor(children.size(), element().size().x);
    int rows = (int(children.size()) + columns - 1) / columns;

    // With fewer children than columns, the occupied cells are aligned, not the empty ones.
    int used = axis == Axis::Horizontal ? std::min(columns, int(children.size())) : rows;
    float ends = axis == Axis::Horizontal ? edges.left + edges.right : edges.top + edges.bottom;
    float left = element().size()[i] - ends - Length(used, cellSize[i], gap[i]);
    for (int n = 0; n < int(children.size()); n++)
    {
        // Rows go down while y goes up, so start is the cell's lower edge. Height 300 with one row
        // of 100 and alignment 1 gives 200.
        float start = axis == Axis::Horizontal
                          ? edges.left + left * align.min.x + float(n % columns) * (cellSize.x + gap.x)
                          : element().size().y - edges.top - left * (1 - align.min.y) -
                                float(n / columns) * (cellSize.y + gap.y) - cellSize.y;
        children[size_t(n)]->Place(axis, start, cellSize[i]);
    }
}

} // namespace engine
